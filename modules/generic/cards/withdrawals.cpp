// Cash from a card at the counter: at once, in instalments, or by transfer.
#include "modules/generic/cards/instalments.h"

namespace generico {

constexpr TDescritorTransacao TrnSaqueFinanceiro{73, INTEIRO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO, {DORSEL_VALOR_TOTAL, 4}, KALVOR_BLOCO_SENHA,
        DORSEL_NUM_PARCELAS, KALVOR_CODIGO_SEGURANCA, {KALVOR_TIPO_DEBITO, "TCARTAO:"}, {KALVOR_TIPO_FUNCAO, "CTRN:"},
        {DORSEL_NUM_PARCELAS, "NPARC:"}, {KALVOR_TIPO_OPERACAO_CARTAO, "ENTRYMD:"},
        {KALVOR_DATA_VENCIMENTO_CARTAO, "DATAVENC:"}, kIdentificacao, kTrilhas, kChip,
        {KALVOR_DADOS_ADICIONAIS, "DADOSADIC:"}, {KALVOR_RESPOSTA_PERGUNTAS_EX, SE_HOUVER}}};
constexpr TDescritorTransacao TrnSaqueTransferencia{77, INTEIRO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_CARTAO, {DORSEL_VALOR_TOTAL, 4}, KALVOR_BLOCO_SENHA, "",
        KALVOR_CODIGO_SEGURANCA, kTrilhas, kChip}};

class TFrmFin_Trn : public TFrmTrn_Mod {
 public:
  // The code is that of the host's rules and questions for this transaction; the kind tells it the withdrawals apart.
  TFrmFin_Trn(int titulo, const char* codigo, const char* tipo) : codigo_(codigo), tipo_(tipo) {
    lbTitulo.Caption = Msg(titulo);
    pDescritorTrn = TrnSaqueFinanceiro;
    ExigeSenha();
  }
  void IniciaCamposForm() override {
    TFrmTrn_Mod::IniciaCamposForm();
    edValor.SetText(Dollar(edValor.Centavos()));
    VerificaSalvaPergQ031Servico5(codigo_);
  }
  bool GravaCamposKalvor() override {
    return TFrmTrn_Mod::GravaCamposKalvor() &&
           Grava({{KALVOR_TIPO_DEBITO, TipoDeVenda() == kVendaDebito ? "6" : "7"}, {KALVOR_TIPO_FUNCAO, tipo_}});
  }

 protected:
  void SenhaPelaRegra(const char* operacao) {  // the host's own rule may leave the PIN out, the card's flags may not
    SetaCapturaSenha(true);
    ExigeSenha(bVerificaTrnEspecificaCapturaSenhaDiferenteDefault(operacao));
  }

 private:
  const char *const codigo_, *const tipo_;
};

struct TFrmVis_Rot : TFrmFin_Trn {
  DadosAdicionais edDadosAdicionais{pnCaptura};
  TFrmVis_Rot() : TFrmFin_Trn(1511, "32", "1") { SenhaPelaRegra("032"); }
  bool GravaCamposKalvor() override {
    return TFrmFin_Trn::GravaCamposKalvor() &&
           Grava({{KALVOR_SUBFUNCAO, "1"}, {KALVOR_TIPO_FINANCIAMENTO, "1"}, {DORSEL_NUM_PARCELAS, "1"}});
  }
};
struct TFrmSaq_CJuros : TFrmFin_Trn {
  ParcelasDoPos edNumParcelas{pnCaptura};
  DadosAdicionais edDadosAdicionais{pnCaptura};

  TFrmSaq_CJuros() : TFrmFin_Trn(1512, "33", "2") {
    SenhaPelaRegra("033");
    auto limites = VerificaServico5String("NPSAQ:");  // "0312": from 3 to 12 instalments
    if (LeCampo(KALVOR_REDE_DESTINO) != "0246" || limites.size() != 4) return;
    auto minimo = int(Numero(limites.substr(0, 2), -1)), maximo = int(Numero(limites.substr(2), -1));
    edNumParcelas.minimo = minimo > 1 ? minimo : 2;
    edNumParcelas.maximo = maximo > 1 ? maximo : 99;
  }
};
struct TFrmSaq_SJuros : TFrmFin_Trn {
  ParcelasDoPos edNumParcelas{pnCaptura};
  TFrmSaq_SJuros() : TFrmFin_Trn(1513, "33", "3") {}
};
struct TFrmTransf_Saque : TFrmTrn_Mod {
  TFrmTransf_Saque() {
    lbTitulo.Caption = Msg(1740);
    pDescritorTrn = TrnSaqueTransferencia;
    ExigeSenha();
  }
};

// ---- the menus

struct TFrmSaqueDebito_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(1004);
    opcoes = {{Msg(1499), CriaExecutaForm<TFrmVis_Rot>, VerificaServico4("34")}, {Msg(1509), {}, false},
        {Msg(1510), CriaExecutaForm<TFrmSaq_SJuros>, VerificaServico4("35")}};
  }
};
int FrmSaqueDebito_Mnu(Form* chamador) { return CriaExecutaForm<TFrmSaqueDebito_Mnu>(chamador); }

struct TFrmSaqueCredito_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(1004);
    spEncerra.Caption = Msg(554);
    opcoes = {
        {Msg(1499), ComPerguntasDe<32, CriaExecutaForm<TFrmVis_Rot>>, VerificaServico4("32")},
        {Msg(1509), ComPerguntasDe<33, CriaExecutaForm<TFrmSaq_CJuros>>, VerificaServico4("33")},
        {Msg(1510), {}, false},
        {Msg(1741), CriaExecutaForm<TFrmTransf_Saque>, VerificaServico4("50")},
    };
  }
};
int FrmSaqueCredito_Mnu(Form* chamador) { return CriaExecutaForm<TFrmSaqueCredito_Mnu>(chamador); }

}  // namespace generico
