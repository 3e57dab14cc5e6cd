// Transactions with nothing to type: balance, chip update, the auto product and the redemption of a promotion.
#include "modules/acquirers/corvel/messages.h"

namespace corvel {
namespace {

struct TFrmSemValor : TFrmAdc_Mod<TFrmTrn_Mod> {
  TFrmSemValor(std::string titulo, const TDescritorTransacao& trn, const char* subfuncaoFixa = nullptr) {
    lbTitulo.Caption = std::move(titulo);
    pDescritorTrn = trn;
    subfuncao = subfuncaoFixa;
  }
};
struct TFrmConsSaldo : TFrmSemValor {
  TFrmConsSaldo() : TFrmSemValor("Consulta de Saldo", TrnConsultaSaldo, "42") {}
};
struct TFrmFrmAtualizaChip : TFrmSemValor {
  TFrmFrmAtualizaChip() : TFrmSemValor("Transação Atualiza Chip"_w, TrnAtualizaChip) {}
};
struct TFrmAuto : TFrmSemValor {
  TFrmAuto() : TFrmSemValor("AUTO", TrnAutoCapturaEstendida) {}
};

// ---- a redemption: the host lists what the card may have, then it hears the choice

constexpr auto kTituloResgate = "RESGATE PLATAFORMA PROMOCIONAL";

struct TFrmConfResgateProm : TFrmSemValor {
  TFrmConfResgateProm() : TFrmSemValor(kTituloResgate, TrnConfResgatePromocional, "50") {
    bCapturaSenha = false;
    Grava(KALVOR_NSU_TRIVO, Trecho(LeCampo(KALVOR_SERVICO_V), 78, 83));  // of the list
  }
  void VerificaGravaCamposTrnAprovada() override {
    constexpr std::pair<unsigned, const char*> kParaOPdv[] = {{DORSEL_PRODUTO_CODIGO, "idHost="},
        {DORSEL_PRODUTO_CODIGO, "IdHost="}, {DORSEL_PRODUTO_QTD, "Res[0]="}, {DORSEL_PRODUTO_NOME, "dHost="}};
    auto produtos = LeCampo(KALVOR_RESPOSTA_PERGUNTAS).substr(0, 256);
    auto primeiro = produtos.substr(0, produtos.find("<#>"));
    Limpa({DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_QTD, DORSEL_PRODUTO_NOME});  // no other is redeemed
    for (auto [campo, chave] : kParaOPdv)
      if (auto valor = CopiaSubStringDelimitador(primeiro, chave, ","); !valor.empty()) Grava(campo, valor);
  }
};

struct TFrmResgateProm : TFrmSemValor {
  TFrmResgateProm() : TFrmSemValor(kTituloResgate, TrnResgatePromocional) {}

  bool ConsultaProdutos() {
    HelperExchange consulta(HelperExchange::kAsked);
    Grava(KALVOR_REDE_DESTINO, kRede);
    return GravaCamposKalvor() && VerificaObtemDadosEmv() && FormataDadosCartaoPinpad() &&
           VerificaAutorizaTransacao() == 0 && HostDisse("00");
  }
  void Estrada() override {
    if (!ConsultaProdutos() || !VerificaTrataCampoProdXSAV(lbTitulo.Caption, 0)) return void(Encerra());
    if (CriaExecutaForm<TFrmConfResgateProm>(this) != mrOk) Encerra(801);
  }
};

}  // namespace

int FrmConsSaldo(Form* chamador) { return CriaExecutaForm<TFrmConsSaldo>(chamador); }
int FrmFrmAtualizaChip(Form* chamador) { return CriaExecutaForm<TFrmFrmAtualizaChip>(chamador); }
int FrmAuto(Form* chamador) { return CriaExecutaForm<TFrmAuto>(chamador); }
int FrmResgateProm(Form* chamador) { return CriaExecutaForm<TFrmResgateProm>(chamador); }

}  // namespace corvel
