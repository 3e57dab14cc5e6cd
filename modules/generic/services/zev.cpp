// The ZEV programme: statements, points redeemed for an order, and stand-alone services.
#include "helpers/card_network/card_network.h"
#include "modules/generic/services/loyalty.h"
#include "modules/templates/payment_menu.h"

namespace generico {

constexpr auto kRedeZEV = "0246";
constexpr unsigned kEscolha = DORSEL_SUBOPERACAO;  // the kind of statement; a redemption or its cancellation

// ---- statements

constexpr TDescritorTransacao TrnConsultaExtratoZEV{240, CONSULTA, TrnServico,
    {KALVOR_GRUPO_PAGAMENTO, KALVOR_TIPO_EXTRATO, KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_CARTAO, KALVOR_BLOCO_SENHA,
        KALVOR_DATA_VENCIMENTO_CARTAO}};
constexpr struct {
  int nome;
  const char* permissao;
} kExtratos[] = {{348, "59"}, {349, "73"}, {2360, "75"}};

struct TFrmMnu_ConsExtratoZEV : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(2320);
    pedido = Msg(1753);
    opcoes.clear();
    for (auto& extrato : kExtratos)
      opcoes.push_back(
          {Msg(extrato.nome), [this, tipo = opcoes.size()] { Grava(kEscolha, tipo), ModalResult = mrOk; }});
  }
};

struct TFrmCnsExtZEV_Trn : TFrmServico_Trn {
  TFrmCnsExtZEV_Trn()
      : TFrmServico(UpperCase(Msg(2320) + " - " + Msg(kExtratos[NumeroDe(KALVOR_TIPO_EXTRATO)].nome)),
            TrnConsultaExtratoZEV, {{KALVOR_GRUPO_PAGAMENTO, "1"}}) {
    edValor.Visible = false;
    modulo.ImprimeCupom = true;
  }
  void Estrada() override { ConsultaComCartao(); }
};

// ---- points

constexpr TDescritorTransacao TrnResgatePontosZEV{
    240, INTEIRO, TrnDoCartao("2", "0", {DORSEL_QTD_PONTOS, KALVOR_BLOCO_SENHA})};
constexpr TDescritorTransacao TrnCancelamentoResgateZEV{
    240, CANCELAMENTO, TrnDoCartao("2", "1", {DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO})};

struct TFrmResgateZEVPonto_Crd : TFrmSemChip_Trn {
  Label lbNumPonto{pnCaptura, Msg(1492)};
  Ligado<Edit> edNumPonto{{DORSEL_QTD_PONTOS, 1491}, pnCaptura, 12, Msg(1939), PermiteNumerico_BS_Enter};
  TFrmResgateZEVPonto_Crd() : SemChip(Msg(1742), TrnResgatePontosZEV, {{kEscolha, "0"}}) { edValor.Visible = false; }
};
struct TFrmResgateZEV_Cnc : TFrmServico_Cnc {
  TFrmResgateZEV_Cnc() : TFrmServico_Cnc(UpperCase(Msg(1853)), TrnCancelamentoResgateZEV, {{kEscolha, "1"}}) {
    SemDocumento(9);
    edValor.Visible = false;
  }
};

struct TFrmMnu_FidelidadeZEV : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    auto pedida = LeCampo(kEscolha);
    lbTitulo.Caption = Msg(2170);
    pedido = Msg(2084);
    opcoes = {{Msg(1663), FechaMenu<CriaExecutaForm<TFrmResgateZEVPonto_Crd>>, pedida != "1" && VerificaServico4("63")},
        {Msg(1853), FechaMenu<ComAdministrador<CriaExecutaForm<TFrmResgateZEV_Cnc>>>,
            pedida != "0" && VerificaServico4("80")}};
  }
};

// ---- stand-alone services

constexpr TLinhas TrnServicosAvulsos{TrnServico, {KALVOR_TIPO_FUNCAO, KALVOR_TIPO_EXTRATO}};
constexpr TDescritorTransacao TrnConsultaServicosZEV{240, CONSULTA, TrnServicosAvulsos, {DORSEL_CODIGO_PLANO}};
constexpr TDescritorTransacao TrnVendaServicosAvulsos{
    240, INTEIRO, TrnServicosAvulsos, {{KALVOR_RESPOSTA_PERGUNTAS, "PRODX:"}, KALVOR_TEXTO_MODULO}};
constexpr TDescritorTransacao TrnCancVendaServicosAvulsos{
    240, CANCELAMENTO, TrnServico, {"3", "2", {DORSEL_NUM_DOCUMENTO, 1}, DORSEL_DATA_TRANSACAO}};

static Campos CamposDoServico(const char* passo) {
  return {{KALVOR_REDE_DESTINO, kRedeZEV}, {KALVOR_TIPO_FUNCAO, "3"}, {KALVOR_TIPO_EXTRATO, passo}};
}
struct TFrmConsServAvulsosCtrl : TFrmServico_Cons {
  TFrmConsServAvulsosCtrl() : TFrmServico_Cons(TrnConsultaServicosZEV, 2323, 2324, 2325, CamposDoServico("0")) {}
};
struct TFrmVenServicoAvulso_Crd : TFrmSemChip_Trn {
  TFrmVenServicoAvulso_Crd() : SemChip(Msg(2328), TrnVendaServicosAvulsos, CamposDoServico("1")) {
    edValor.zero = 790;
    bCapturaSenha = false;
  }
  bool GravaCamposKalvor() override {
    return SemChip::GravaCamposKalvor() && Grava(KALVOR_TEXTO_MODULO, ItemFormaPagamento(edValor.Centavos()));
  }
};
struct TFrmCancVendaServicosAvulsos_Cnc : TFrmServico_Cnc {
  TFrmCancVendaServicosAvulsos_Cnc()
      : TFrmServico_Cnc(Msg(2331), TrnCancVendaServicosAvulsos, {{KALVOR_REDE_DESTINO, kRedeZEV}}) {
    edValor.Visible = false;  // the host cancels the whole sale, whatever is typed
  }
};

static int VendeServicoAvulso(Form* menu) {
  bool doPos = !Trim(LeCampo(DORSEL_FORMA_PAGAMENTO_FATURA)).empty();
  if (!(doPos ? AceitaFormaZEVDoPos() : FrmMnu_ForPgtoZEV())) return mrCancel;
  Grava(DORSEL_FORMA_PAGAMENTO_FATURA, LeCampo(KALVOR_INDICADOR_PAGAMENTO));
  if (!Realiza_Consulta<TFrmConsServAvulsosCtrl>() || !VerificaTrataCampoProdXSAV(Msg(2327), 4)) return mrCancel;
  return CriaExecutaForm<TFrmVenServicoAvulso_Crd>(menu);
}

// ---- the menu. An operation of the POS leaves only the option with its number

struct TFrmAdmZEVGen_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    auto oferece = [pedida = NumeroDe(DORSEL_OPERACAO)](int numero) { return pedida == 0 || pedida == numero; };
    lbTitulo.Caption = Msg(545);
    opcoes = {{Msg(2320), &TFrmAdmZEVGen_Mnu::Extrato, oferece(1)}, {Msg(2359), &TFrmAdmZEVGen_Mnu::Pontos, oferece(2)},
        {Msg(2321), FechaMenu<VendeServicoAvulso>, oferece(3)},
        {Msg(2322), FechaMenu<ComAdministrador<CriaExecutaForm<TFrmCancVendaServicosAvulsos_Cnc>>>, oferece(4)}};
    Grava(KALVOR_REDE_DA_CONSULTA, kRedeZEV);
  }
  bool Extrato() {
    if (LeCampo(kEscolha).empty() && CreateForm<TFrmMnu_ConsExtratoZEV>()->ShowModal() != mrOk) return Encerra();
    auto tipo = NumeroDe(kEscolha, -1);
    if (tipo < 0 || tipo >= std::ssize(kExtratos)) return Encerra(1754);
    Grava(KALVOR_TIPO_EXTRATO, tipo);
    if (tipo == 0) Grava(KALVOR_TIPO_TRANSACAO, "59");
    if (!LeCartao(tipo == 0 ? kVendaCredito : kVendaDebito)) return Encerra();
    if (VerificaServico4(kExtratos[tipo].permissao)) return CriaExecutaForm<TFrmCnsExtZEV_Trn>(this) == mrOk;
    Caixa(Msg(993));
    return Encerra();
  }
  void Pontos() {
    if (LeCartao(kVendaDebito)) CriaExecutaForm<TFrmMnu_FidelidadeZEV>(this);
    Encerra();
  }
  bool LeCartao(TipoVenda tipoVenda) {
    Grava({{KALVOR_DESABILITA_VALOR_TOTAL, "1"}, {KALVOR_TIPO_VENDA, tipoVenda}});
    return FazConsultaBins(&lbMensagem);
  }
};
int FrmAdmZEVGen_Mnu(Form* chamador) { return CriaExecutaForm<TFrmAdmZEVGen_Mnu>(chamador); }

}  // namespace generico
