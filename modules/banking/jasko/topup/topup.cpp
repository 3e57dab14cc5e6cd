#include "modules/banking/jasko/topup/topup.h"

#include "modules/templates/phone_entry.h"

namespace jasko {

// ---- the provider

namespace {
struct TFrmRecIvro_Mnu : TFrmMnu_Mod {
  Recarga recarga;
  const Parametros daCarga = modulo.h;

  void IniciaFormularioMenu() override {
    auto opcao = [this](const char* texto, Tela* filiais, bool habilitada) -> Opcao {
      return {texto, [=, this] { Recomeca(), filiais(this); }, habilitada && !modulo.TrnCNC};
    };
    lbTitulo.Caption = "Recarga de Celular";
    opcoes = {opcao("Recarga Brandu", FrmConsFiliaisBrandu, Habilitado("RecargaCelularBrandu")),
        opcao("Recarga Corban QZ", FrmConsFiliaisHSBC,
            Habilitado("RecargaCelularHSBC") || Habilitado("RecargaCelularCorbanQZ")),
        opcao("Recarga GXS", FrmConsFiliaisGXS, Habilitado("RecargaCelularGXS"))};
  }
  void Recomeca() {
    recarga = {};
    VoltaACarga();
    Limpa({KALVOR_VERSAO_VALORES_RECARGA, KALVOR_CHAVE_VALOR_RECARGA});
  }
};
}  // namespace
int FrmRecIvro_Mnu(Form* chamador) { return CriaExecutaForm<TFrmRecIvro_Mnu>(chamador); }
Recarga& RecargaAtual() { return Frm<TFrmRecIvro_Mnu>->recarga; }
void VoltaACarga() { Modulo().h = Parametros(Frm<TFrmRecIvro_Mnu>->daCarga); }

// ---- the summary

std::string LinhaDoCelular() {
  auto ddd = NumeroDe(DORSEL_DDD), telefone = NumeroDe(DORSEL_TELEFONE);
  if (ddd == 0 || telefone == 0) return "";
  auto numero = std::to_string(telefone);
  if (numero.size() == 8) numero.insert(4, "-");
  return Formata("Número do Celular: (%d)%s"_w, {ddd, numero});
}

void TFrmCapIvro_Mod::IniciaCamposForm() {
  TFrmConfirma::IniciaCamposForm();
  Resume();
}
void TFrmCapIvro_Mod::Resume() {
  auto& linhas = MemoResumoCartao.Lines = {kSolicitacao};
  auto linha = [&](const std::string& rotulo, const std::string& dado) {
    if (!dado.empty()) linhas.insert(linhas.end(), {" ", rotulo + dado});
  };
  linha("Filial: ", Trim(LeCampo(DORSEL_NOME_FILIAL)));
  linha("", LinhaDoCelular());
  linha("Valor da Tarifa: ", EmReais(recarga.resposta.tarifa));
}

// ---- on to the next screen

void TFrmCapIvro_Mod::Estrada() {
  if (!ValidaCamposForm()) return;
  KeepTyped antes;
  if (GravaCamposKalvor()) Segue();
  if (ModalResult == mrOk) antes.Forget();
}

bool TFrmCapIvro_Mod::ConfirmaTelefonePinpad(const std::string& valor) {
  return ConfirmaValorNoPinpad(*this, Formata("%d-%d", {NumeroDe(DORSEL_DDD), NumeroDe(DORSEL_TELEFONE)}), valor) == 0;
}
bool TFrmCapIvro_Mod::VerificaTrataTarifaRecarga(const std::string& tarifa) {
  if (Numero(tarifa, 0) < 1) return true;
  auto& linhas = MemoResumoCartao.Lines;
  auto semTarifa = linhas;
  linhas.insert(linhas.end(),
      {" ", "Valor da Tarifa:" + Dollar(tarifa), " ", "OBSERVAÇÃO: esta tarifa será paga pelo cliente"_w});
  int resposta = ConfirmaValorNoPinpad(
      *this, "Confirma Tarifa?", tarifa, "Solicite a confirmação de pagamento do valor da tarifa no Pinpad"_w);
  linhas = semTarifa;  // the operator may come back for a choice that has none
  return resposta == 0 || (ModalResult == mrNone && Encerra(801));  // a pinpad's failure has answered already
}

}  // namespace jasko
