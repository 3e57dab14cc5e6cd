// A credit sale behind a query and a menu. It is sound, but for the one fault that "Ensaio.ini" names.
#include <fstream>

#include "modules/templates/shown_amount.h"
#include "modules/templates/templates.h"

namespace ensaio {
using namespace modelo;

static bool Has(const char* fault) { return IniFile("Ensaio.ini").Text("Ensaio", "Falha") == fault; }

constexpr TDescritorTransacao TrnConsulta{240, CONSULTA, {KALVOR_REDE_DESTINO}};
constexpr TDescritorTransacao TrnCompra{
    56, MERCADORIA, {{DORSEL_VALOR_TOTAL, 4}, DORSEL_CUPOM_FISCAL, KALVOR_BLOCO_SENHA, DORSEL_QTD_PRODUTOS}};

struct TFrmVenda : TFrmTrn_Mod<TFrmMod> {
  Ligado<Edit> edCupomFiscal{DORSEL_CUPOM_FISCAL, pnCaptura, 10};

  TFrmVenda() {
    pDescritorTrn = TrnCompra;
    if (Has("flag 0")) pDescritorTrn.flag = CONSULTA;
    btRetorna.Enabled = !Has("no way out");
  }
  bool VerificaCapturaSenha() override {
    if (!Has("cancelled PIN")) return TFrmTrn_Mod::VerificaCapturaSenha();
    LerSenha(lbTitulo.Caption);
    return true;
  }
  int VerificaAutorizaTransacao() override {
    return Has("part unseen") ? AutorizaTransacao(pDescritorTrn) : TFrmTrn_Mod::VerificaAutorizaTransacao();
  }
  void Estrada() override {
    if (!Has("list to its gap") && ListaInterrompida(DORSEL_DOCUMENTO)) return void(Encerra(1147));
    Grava(DORSEL_QTD_PRODUTOS, ItensNoCampo(DORSEL_DOCUMENTO));
    if (!PreparaCartao()) return;
    if (Has("chip without PIN") && EhCartaoEMV()) Limpa({KALVOR_BLOCO_SENHA});
    if (Has("audited PIN")) GravaAudit(0, LeCampo(KALVOR_BLOCO_SENHA));
    if (Has("stored card")) std::ofstream(PathForWriting("Ultimo.txt")) << NumeroCartao();
    if (Has("logged error")) CapturaErro(this, std::runtime_error("um erro"));
    if (Has("crash")) std::abort();
    EnviaCartao();
    if (Has("amount in place of none")) Limpa({DORSEL_VALOR_TOTAL});
    if (LeCampo(KALVOR_SERVICO_D) != "APROVADA") {  // only when the reply is damaged
      if (Has("crash at another text")) std::abort();
      if (Has("amount at another text") || Has("amount in place of none")) Grava(DORSEL_VALOR_TOTAL, "20,00");
    }
    Has("second step") ? void(Encerra()) : FinalizaChip();
  }
};

struct TFrmMenu : TFrmMnu_Mod<TFrmMod> {
  void IniciaFormularioMenu() override {
    opcoes = {{"Venda", [this] { Vende(); }}, {"Caixa", [this] { NoCaixa(); }}};
  }
  void Vende() {
    if (Has("second try") && ++tentativas > 1) Grava(DORSEL_VALOR_TOTAL, "20,00");
    CriaExecutaForm<TFrmVenda>(this);
  }
  void NoCaixa() {  // the POS is asked, and card and PIN come from the second pinpad
    bool aceita = VerificaDevolveDorselEsperaRespostaPDV(&lbMensagem, DORSEL_DEVOLVE_RESPOSTA_PARCIAL);
    pDescritorTrn = TrnCompra;
    std::optional<SoValorDaMensagem> valor;
    if (!Has("down payment")) valor.emplace(*this);
    if ((aceita || Has("deaf")) && AbrePinpadCB() == 0 && LerCartaoCB("") == 0 && LerSenhaCB("") == 0)
      VerificaAutorizaTransacao();
    FechaPinpadCB();
    Encerra();
  }
  int tentativas = 0;
};

static bool Consulta() {
  std::optional<HelperExchange> helper;
  if (!Has("query's 00")) helper.emplace(HelperExchange::kAsked);
  KeepFields valor({DORSEL_VALOR_TOTAL}, KeepFields::kEmptied);
  if (Has("query's amount")) Limpa({DORSEL_VALOR_TOTAL});
  return AutorizaTransacao(TrnConsulta, nullptr) == 0;
}

}  // namespace ensaio

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaVenda(int) {
  modelo::TModulo modulo("Ensaio.bpl", "Ensaio - v");
  if (ensaio::Consulta()) modelo::CriaExecutaForm<ensaio::TFrmMenu>();
}
