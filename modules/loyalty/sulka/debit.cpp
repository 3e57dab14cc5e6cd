// A purchase with either card, its cancellation, and the balance. The card was read before the module was called.
#include "modules/loyalty/sulka/sulka.h"

namespace sulka {

enum { kTagSupervisor, kCGCCPF, kSaldoDisponivel, kTipoCartao };
constexpr TDescritorTransacao TrnDebitoVista{32, MERCADORIA,  // the host link journals every message 32
    {KALVOR_REDE_DESTINO, "", {DORSEL_VALOR_TOTAL, 4}, KALVOR_CARTAO, KALVOR_BLOCO_SENHA, {KALVOR_TAXA_SERVICO, 4},
        KALVOR_CODIGO_SEGURANCA, KALVOR_VALOR_SAQUE, {KALVOR_TEXTO_MODULO, Vez(kTagSupervisor)},
        {KALVOR_TEXTO_MODULO, Vez(kCGCCPF)}, {KALVOR_TEXTO_MODULO, Vez(kSaldoDisponivel)},
        {KALVOR_TEXTO_MODULO, Vez(kTipoCartao)}}};
constexpr TDescritorTransacao TrnCancelamentoDebito{35, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, "", KALVOR_CARTAO, {DORSEL_VALOR_TOTAL, 4}, {DORSEL_NUM_DOCUMENTO, '\4'},
        {DORSEL_DATA_TRANSACAO, 8}, KALVOR_CODIGO_SEGURANCA}};
constexpr TDescritorTransacao TrnConsultaSaldo{41, SEM_VALOR, {KALVOR_REDE_DESTINO, "", KALVOR_CARTAO}};

struct TFrmVis_Deb : TFrmTrn_Mod {
  Label lbCPFCGC{pnCaptura, Msg(578)};
  MaskEdit edCPFCGC{pnCaptura, CPF};
  CodigoSupervisor edCodigoSupervisor{pnCaptura};
  const std::string documento = RemoveFormato(LeCampo(DORSEL_CPF_CNPJ));

  TFrmVis_Deb() {
    lbTitulo.Caption = Msg(423);
    pDescritorTrn = TrnDebitoVista;
    if (documento.size() > 11) edCPFCGC.SetMask(CNPJ);
    Preenche(edCPFCGC, documento);
    edCPFCGC.Visible = !documento.empty();
    edCodigoSupervisor.Visible = CodigoSupervisor::CartaoDigitado();
  }
  bool GravaCamposKalvor() override {
    bool aceitaOutroValor = Trim(LeCampo(DORSEL_HABILITA_ALTERACAO_VALOR)) == "1";
    if (!documento.empty()) Grava(DORSEL_CPF_CNPJ, documento);
    // Only a code that was typed here is sent, and to the host alone.
    Grava(KALVOR_TEXTO_MODULO, edCodigoSupervisor.Enabled ? edCodigoSupervisor.Etiqueta() : "", kTagSupervisor);
    Grava(KALVOR_TEXTO_MODULO, documento.empty() ? "" : "CODCLIENTE:" + documento.substr(0, 33), kCGCCPF);
    Grava(KALVOR_TEXTO_MODULO, aceitaOutroValor ? "VLDISP:1" : "", kSaldoDisponivel);
    Grava(KALVOR_TEXTO_MODULO, "TCARTAO:" + Trim(LeCampo(KALVOR_SUBFUNCAO)), kTipoCartao);
    return edValor.Grava() && TFrmMod::GravaCamposKalvor();
  }
  void TrataResposta() override {
    TrataServicoszinho();
    std::optional<KeepFields> parte;  // of which the operator has agreed to take no more, whatever the record says
    if (!ServicoQ("010").empty()) parte.emplace(std::initializer_list<unsigned>{DORSEL_VALOR_RECARGA});
    if (Resultado() == 0) TrataServicoA();
  }
};

struct TFrmDeb_Mnu : TFrmMnu_Encerra {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(421);
    opcoes = {{Msg(1152), [this] { Vende("1"); }, VerificaServico4("11")},
        {Msg(1153), [this] { Vende("0"); }, VerificaServico4("10")}};
  }
  void Vende(const char* tipoCartao) {
    Grava(KALVOR_SUBFUNCAO, tipoCartao);
    CriaExecutaForm<TFrmVis_Deb>(this);
  }
};
int FrmDeb_Mnu(Form* chamador) { return CriaExecutaForm<TFrmDeb_Mnu>(chamador); }

struct TFrmDeb_Cnc : TFrmCancelamento<TFrmTrn_Mod> {
  TFrmDeb_Cnc() {
    lbTitulo.Caption = Msg(466);
    pDescritorTrn = TrnCancelamentoDebito;
  }
};
int FrmDeb_Cnc(Form* chamador) { return CriaExecutaForm<TFrmDeb_Cnc>(chamador); }

struct TFrmConsultaSaldo : TFrmTrn_Mod {
  TFrmConsultaSaldo() {
    lbTitulo.Caption = Msg(1327);
    pDescritorTrn = TrnConsultaSaldo;
  }
  void TrataResposta() override { TrataServicoszinho(); }
};
int FrmConsultaSaldo(Form* chamador) { return CriaExecutaForm<TFrmConsultaSaldo>(chamador); }

}  // namespace sulka
