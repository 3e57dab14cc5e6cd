// Prepaid top-ups: phones, PINs for games, PIN top-ups and other products. Each flow is a chain of screens: catalogue,
// value, sale, payment. The host approves the top-up first and the customer pays afterwards. In between the host link
// keeps it as one to be undone, and only an approved answer takes it over.
#pragma once

#include "modules/templates/templates.h"
#include "modules/templates/topup_values.h"
#include "modules/topup/ivro/catalogue.h"

namespace ivro {
using namespace modelo;

// ---- the four flows. They share their screens

struct Fluxo {
  const char *nome, *nomeDaVenda;              // in the names of its screens
  int titulo, resumo, rotulo;                  // messages: of the windows, over the summary, before the seller's name
  const char *grupoValores, *registroValores;  // the query for a publisher's values, and the Q record of its reply
  const char* grupoVenda;
};
inline constexpr Fluxo kCelular{"Ivro", "Ivro", 483, 977, 607, "", "", "111"};
inline constexpr Fluxo kPinJogos{"PinJogos", "VPinJog", 1697, 1697, 1698, "202", "017U", "210"};
inline constexpr Fluxo kPinRecarga{"PinRecarga", "VPinRec", 1947, 1947, 1698, "152", "017F", "160"};
inline constexpr Fluxo kOutrosProdutos{"RecargaOP", "RecOP", 2145, 2145, 2152, "53", "017D", "61"};

// The means, as the host and DORSEL_FORMAS_PAGAMENTO_HABILITADAS number them
enum Modo { kDinheiro, kCheque, kDebito, kCredito, kSemPagamento = 98 };

// ---- the variables of one call

struct DescricaoValor {  // what the summaries tell of the chosen value
  std::string v_bonus, sCustoRecarga, sPeriodoValidade, sMsgInfoRecarga, sBonusSms, sBonusPontos, sChaveVlRecarga;
  std::string sValorBonusRecarga, sPorcentagemBonusRecarga, sPeriodoValidadeBonus, sDescricaoBonus;
};
struct TDadosRecarga {  // the numbers under which the host has booked a sale
  std::string codigo, data, hora, documento, item15, item6, identificacao, referencia, rede;
};

inline constexpr std::initializer_list<unsigned> kNumerosDaRecarga = {DORSEL_IDENTIFICACAO_RECARGA, DORSEL_CODIGO_REDE,
    DORSEL_NUM_DOCUMENTO, DORSEL_COD_AUTORIZACAO, DORSEL_DATA_HORA_TRANSACAO, DORSEL_DATA_TRANSACAO, DORSEL_HORA};

struct TIvroMain : TModulo {
  TIvroMain() : TModulo("Ivro.bpl", "Pré-Pago - v"_w) {}

  const bool emCache = !LeCampo(KALVOR_DADOS_RECARGA).empty();  // the catalogue is kept in "Recargas.ini"
  bool interfaceMista = false;  // as the values reply has said: the reply to a sale must not change the next one
  const Fluxo* fluxo = &kCelular;
  std::string formAtual;  // the screen that opens the next one, for the audit

  Autorizadores ConsultaConcess, ConsultaAutPubJogos;
  std::vector<TipoConcessionaria> ConsultaConcessOutrosProdutos;
  std::string sTituloRecarga;  // the chosen type of other products

  bool bConsultaValoresHabilitado = true;  // which of the two holds the values
  TConsultaValores ConsultaValor, ConsultaRecarga;
  std::optional<std::string> ServicoHzinho_RecargaCB_FormasPagto;  // the means that the host allows, where it says so
  ValorRecarga faixa;                                              // the chosen range
  DescricaoValor escolhido;

  std::string sMsgHost;  // these three: of the approved top-up
  TDadosRecarga DadosRecarga;
  Cupom cupom;
  Modo modo = kDinheiro;
  bool RecargaOPSemPagamento = false;

  TConsultaValores& Valores() { return bConsultaValoresHabilitado ? ConsultaValor : ConsultaRecarga; }
  std::string Titulo(int senao) const { return sTituloRecarga.empty() ? Msg(senao) : sTituloRecarga; }
  void LimpaVariaveisGlobaisRecarga() { escolhido = {}; }
};

inline constexpr auto kIni = "ClienteTrn.ini", kSecao = "RecargaCelular";
inline bool Configurado(const char* chave, bool senao) { return IniFile(kIni).Flag(kSecao, chave, senao); }

// ---- forms

class Rastro {  // "Entrou" now and "Saiu" at the end, in the audit
 public:
  explicit Rastro(std::string rotina) : rotina_(std::move(rotina)) { GravaAudit(0, rotina_ + " - Entrou"); }
  ~Rastro() { GravaAudit(0, rotina_ + " - Saiu"); }

 private:
  const std::string rotina_;
};

class TFrmMod : public modelo::TFrmMod {
 public:
  void FormCreate() override;
  void FormActivate() override;

 protected:
  TIvroMain& modulo = Estado<TIvroMain>();
  const Fluxo& fluxo = *modulo.fluxo;
  std::string nome;  // of a screen that serves several flows, in place of that of its class

  bool Consulta(const TDescritorTransacao&);  // false: refused. No success stays behind for the POS
  bool PerguntaDoHost();                      // asks what the values reply wants to know; false: the request has ended
  // The top-up is undone, and the POS hears the refusal that the fields hold.
  bool DesfazEEncerra(bool limpaUpsell = false);
};

// A screen before the sale. It waits for the operator also when nothing is left to type.
class TFrmCap_Mod : public TFrmConfirma<TFrmMod> {
 public:
  void FormActivate() override { TFrmMod::FormActivate(); }
};
class TFrmCapIvroMod : public TFrmCap_Mod {
 public:
  Memo MemoResumoCartao{pnCaptura};
  void IniciaCamposForm() override;
};

// The sale and its payment. There is no way back from them: it would sell a second top-up, and one answer would confirm
// both.
class TFrmTrn_Mod : public modelo::TFrmTrn_Mod<TFrmMod> {
 public:
  Memo MemoResumo{pnCaptura};
  void FormActivate() override { TFrmMod::FormActivate(); }
  void btRetornaClick() override;
};

template <class F>
int Abre(Form* chamador) {
  auto& formAtual = Estado<TIvroMain>().formAtual = chamador ? chamador->Name : "Nil";
  GravaAudit(0, "CriaExecutaForm - Entrou - FormAtual : " + formAtual + " / FormProx : Nil");
  int resultado = CriaExecutaForm<F>(chamador);
  GravaAudit(0, "CriaExecutaForm - Saiu");
  return resultado;
}

Tela Frm_SelOper, Frm_SelPublisher, Frm_SelTiposConcessOP, FrmCnsRecarga, FrmCnsValores, FrmTelDV_Cap;
Tela EscolheValor;  // by way of its category, where the values have several
Tela FrmSelVal_Cap, FrmRecargaSR_Trn, FrmFPag_Mnu;

// ---- steps that several files take

std::vector<std::string> Cabecalho(const std::string& titulo, int rotulo, int largura);  // the title, and who sells
void ExibeMensagemMemo(Memo&, const std::string& titulo, int rotulo, int subtitulo, int largura);

int TrataObtemDadosPinpadDireto();  // 0: the fields have the phone; 1: nothing to capture; -1: they hold a refusal

bool TemMeioDePagamento();  // one at least would be offered
void GravaRedeConcessionariaRecarga();
void EnviaNaoConfirmacaoRecarga(bool limpaUpsell = false);  // undoes the top-up; answers nobody
void GuardaTrnPendente(const std::string& finalizacao);     // empty: none waits for its payment
void TrataRespostaRecarga();                                // the reply's numbers, for the POS and into DadosRecarga
void TrataRespostaPagamento(const PagamentoTEF::Transacao& cartao);  // those of the card sale, in lines of their own

}  // namespace ivro
