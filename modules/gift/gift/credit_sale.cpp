// Credit sales with the card of a network that this module serves, and the query about instalments.
#include "modules/gift/gift/gift.h"

namespace gift {

constexpr auto kItemBUFL = DORSEL_REGISTROS_CONSULTA;  // of the POS, where the host asks for "BUFL:"
constexpr TDescritorTransacao TrnCompraCredito{56, MERCADORIA, TrnInicioCredito,
    {{DORSEL_CODIGO_PLANO, "CPLANO:"}, "", KALVOR_VALOR_SAQUE, {DORSEL_CPF_CNPJ, "DOC:"}, kIdentificacao, kTrilhas,
        {KALVOR_TIPO_CARTAO_CREDITO, "TCARTAO:"}, KALVOR_RESPOSTAS_FLUXO_PERGUNTAS, KALVOR_PERGUNTAS,
        {DORSEL_KM, "KM:", ';'}, "", {DORSEL_MATRICULA, "MATR:", ';'}, "", {DORSEL_PLACA, "PLACA:", ';'}, "",
        {KALVOR_TIPO_TRANSACAO, "TRN:"}, {KALVOR_DADOS_ADICIONAIS, "DADOSADIC:"}, kChip}};
constexpr TDescritorTransacao TrnConsultaCredito{63, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_TIPO_OPERACAO_CARTAO, {DORSEL_VALOR_TOTAL, 4}, KALVOR_CARTAO,
        DORSEL_NUM_PARCELAS, KALVOR_DATA_VENCIMENTO_CARTAO, KALVOR_BLOCO_SENHA, KALVOR_TAXA_SERVICO,
        {DORSEL_VALOR_ENTRADA, 4}, KALVOR_CODIGO_SEGURANCA, kIdentificacao, kTrilhas, kChip}};

class TFrmCrd_Trn : public TFrmTaxa_Trn<TFrmTrn_Mod> {
 public:
  CodPreAutorizacao edCodPreAutorizacao{pnCaptura};
  CodigoPlano edCodigoPlano{pnCaptura};
  ValorSaque edValorSaque{pnCaptura};
  EditDadosAdicionais edDadosAdicionais{pnCaptura};

  TFrmCrd_Trn() {
    pDescritorTrn = TrnCompraCredito;
    if (!VerificaServico5("PERG:")) pDescritorTrn[KALVOR_RESPOSTAS_FLUXO_PERGUNTAS].separator = std::uint8_t(JUNTO);
    edCodigoPlano.campo.vazio = 0;
  }
  bool GravaCamposKalvor() override {
    if (!TFrmTaxa_Trn::GravaCamposKalvor()) return false;
    if (LeCampo(KALVOR_TIPO_OPERACAO_CARTAO) == "24") Grava(KALVOR_TIPO_OPERACAO_CARTAO, "2");
    Limpa({DORSEL_CPF_CNPJ});
    if (!VerificaServico5("BUFL:", '1')) Limpa({kItemBUFL});
    return true;
  }
};

// ---- the kinds of sale. A card that was found by the customer's document is financed under a code of its own

struct Vista : modelo::TFrmVis_Crd<TFrmCrd_Trn> {
  Vista(int titulo, const char* usual) : TFrmVis_Crd(titulo, {FinanciamentoDoCartao(usual), "", "0"}) {
    edValorSaque.Permite(KALVOR_TRANSACAO_HABILITADA_CARTAO_AVISTA);
  }
};
struct Parcelado : modelo::TFrmPar_Crd<TFrmCrd_Trn> {
  Parcelado(int titulo, PlanoCredito plano) : TFrmPar_Crd(titulo, std::move(plano)) {
    edValorEntrada.semEntrada = LeCampo(DORSEL_VALOR_ENTRADA);  // that of the POS, which is not shown
  }
};

struct TFrmVis_Crd_SJuros : Vista {
  TFrmVis_Crd_SJuros() : Vista(433, "4") {}
};
struct TFrmVis_Crd_CJuros : Vista {
  TFrmVis_Crd_CJuros() : Vista(1170, "3") {}
};
struct TFrmEst_CrdPar : Parcelado {
  TFrmEst_CrdPar() : Parcelado(436, {"4", "7", "0"}) {}
};
struct TFrmEstSEnt_CrdPar : Parcelado {
  TFrmEstSEnt_CrdPar() : Parcelado(2027, {"54", "7", "0"}) {}
};
struct TFrmCpr_AdmCrdPar : Parcelado {
  TFrmCpr_AdmCrdPar() : Parcelado(437, {FinanciamentoDoCartao("3"), "6", "1"}) {}
};
struct TFrmCprSEnt_AdmCrdPar : Parcelado {
  TFrmCprSEnt_AdmCrdPar() : Parcelado(2028, {FinanciamentoDoCartao("55"), "6", "1"}) {}
};
struct TFrmAdmEst_CrdPar : Parcelado {
  TFrmAdmEst_CrdPar() : Parcelado(1482, {FinanciamentoDoCartao(""), FinanciamentoDoCartao(""), "0"}) {}
};
int FrmVis_Crd_SJuros(Form* chamador) { return CriaExecutaForm<TFrmVis_Crd_SJuros>(chamador); }
int FrmVis_Crd_CJuros(Form* chamador) { return CriaExecutaForm<TFrmVis_Crd_CJuros>(chamador); }
int FrmEst_CrdPar(Form* chamador) { return CriaExecutaForm<TFrmEst_CrdPar>(chamador); }
int FrmCpr_AdmCrdPar(Form* chamador) { return CriaExecutaForm<TFrmCpr_AdmCrdPar>(chamador); }

struct TFrmCon_AdmCrdPar : Parcelado {
  TFrmCon_AdmCrdPar() : Parcelado(437, {}) { pDescritorTrn = TrnConsultaCredito; }
  int VerificaAutorizaTransacao() override {
    if (PeloDocumento()) Grava(KALVOR_TIPO_OPERACAO_CARTAO, "24");
    return Parcelado::VerificaAutorizaTransacao();
  }
  void Estrada() override { ConsultaComCartao(); }
};

// ---- menus

static bool Parcelamento(const char* operacao) { return VerificaServico4(operacao) && PedidoAceitaParcelas(); }

struct TFrmCredTipoParcAdm_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(2026);
    opcoes = {{Msg(2023), FrmCpr_AdmCrdPar, CreditoHabilitado(Rota::administradora)},
        {Msg(2024), CriaExecutaForm<TFrmCprSEnt_AdmCrdPar>, Parcelamento("55")}};
  }
};
struct TFrmCredTipoParcEst_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(2025);
    opcoes = {{Msg(2023), FrmEst_CrdPar, CreditoHabilitado(Rota::loja)},
        {Msg(2024), CriaExecutaForm<TFrmEstSEnt_CrdPar>, Parcelamento("54")}};
  }
};
struct TFrmCred_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    bool completo = NumeroDe(KALVOR_TIPO_CARTAO_CREDITO) != 9;  // such a card has the plain sales only
    Tela* pelaAdministradora = VerificaServico4("55") ? CriaExecutaForm<TFrmCredTipoParcAdm_Mnu> : FrmCpr_AdmCrdPar;
    Tela* pelaLoja = VerificaServico4("54") ? CriaExecutaForm<TFrmCredTipoParcEst_Mnu> : FrmEst_CrdPar;
    lbTitulo.Caption = Msg(431);
    opcoes = {
        {Msg(351), FrmVis_Crd_SJuros, CreditoHabilitado(Rota::vista)},
        {Msg(338), pelaAdministradora, CreditoHabilitado(Rota::administradora)},
        {Msg(337), pelaLoja, CreditoHabilitado(Rota::loja)},
        {Msg(341), CriaExecutaForm<TFrmCon_AdmCrdPar>, completo && ConsultaParcelasHabilitada()},
        {Msg(1169), FrmVis_Crd_CJuros, completo && CreditoHabilitado(Rota::vista) && VerificaServico4("1")},
        {Msg(1483), CriaExecutaForm<TFrmAdmEst_CrdPar>, completo && Parcelamento("31")},
    };
  }
};
int FrmCred_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCred_Mnu>(chamador); }

}  // namespace gift
