// The steps that every form of the module may take, and the menus.
#include "modules/banking/jasko/forms.h"

#include "modules/templates/shown_amount.h"

namespace jasko {

void TFrmMod::Define(const std::string& titulo, const TDescritorTransacao& trn, const std::string& subfuncao) {
  lbTitulo.Caption = titulo;
  pDescritorTrn = trn;
  this->subfuncao = subfuncao;
}
bool TFrmMod::GravaCamposKalvor() {
  if (pDescritorTrn.code) {
    Grava(KALVOR_GRUPO_PAGAMENTO, modulo.GrupoPagto);
    // The INSS value of a GPS, or a down payment. The pinpad would ask the customer for it on top of the amount.
    if (!MensagemTem(DORSEL_VALOR_ENTRADA_ADM)) Limpa({DORSEL_VALOR_ENTRADA_ADM});
  }
  return subfuncao.empty() || Grava(KALVOR_SUBFUNCAO, subfuncao);
}

// ---- card and PIN

bool TFrmMod::LeSenhaDoBanco(const PedidoDeSenha& pedido) {
  modelo::SoValorDaMensagem valor(*this);
  return LeSenhaCB(pedido, lbTitulo.Caption, lbMensagem) || Encerra();
}
bool TFrmMod::VerificaCapturaSenha() {
  if (MensagemTem(kNSPIN.id)) return LeSenhaDoBanco();
  return !LeSegredo(KALVOR_BLOCO_SENHA).empty() || modelo::TFrmMod::VerificaCapturaSenha();
}
bool TFrmMod::VerificaObtemDadosEmv() {
  return CartaoNoPinpadCB() ? ObtemDadosEmvCB() == 0 || Encerra(1518) : modelo::TFrmMod::VerificaObtemDadosEmv();
}

// ---- the host

bool TFrmMod::Consulta(const TDescritorTransacao& trn) {
  HelperExchange soConsulta(HelperExchange::kAsked);
  return AutorizaTransacao(trn, &lbMensagem) == 0;
}
int TFrmMod::VerificaAutorizaTransacao() {
  if (modulo.TrnCNC && pDescritorTrn.flag == INTEIRO) pDescritorTrn.flag = CANCELAMENTO;
  if (!iDPCHIP) iDPCHIP = int(Numero(VerificaServico5String("DPCHIP:"), 0));  // the reply replaces it
  for (auto& linha : pDescritorTrn.fields)  // the card query leaves the code with its tag
    if (linha.id == kCSEG.id && LeSegredo(kCSEG.id).starts_with(kCSEG.text)) linha.text = nullptr;
  return modelo::TFrmMod::VerificaAutorizaTransacao();
}
void TFrmMod::SegundoPassoDoChip() {
  TrataMensagensCartaoCHIP(iDPCHIP.value_or(0), lbMensagem, Advice());
  if (auto texto = LeCampo(DORSEL_MENSAGEM_OPERADOR); !texto.empty()) Mostra(texto);
}
int TFrmMod::Envia() {
  VerificaAutorizaTransacao();
  SegundoPassoDoChip();
  FechaPinpadCBAberto();
  return Resultado();
}

// ---- checks

bool TFrmMod::ExibeMsgErroRepeteCampo(const std::string& texto, Control& controle) {
  Caixa(texto, bxWarning);
  return Repete(controle);
}
bool TFrmMod::Repete(Control& controle) {
  Captura().Enabled = true;
  if (!controle.SetFocus()) SelectFirst();
  return false;
}

// ---- menus

void TFrmMnu_Mod::spEncerraClick() {
  modulo.serie.RepeteRecusas();
  Encerra(801);
}

bool TFrmMnu_Mod::VerificaDadosBanco() {
  auto banco = modulo.h[ServicoHzinho_Informacoes_Gerais_CB].Numero(26, 28);
  auto doPos = LeCampo(DORSEL_BANCO);
  if (banco < 1 || doPos.empty() || Numero(doPos, 0) == banco) return true;
  MsgBox(Formata("Banco Inválido (%s). O correto é (%s)"_w, {doPos, banco}), "Aviso", bxWarning);
  return Encerra("Número do banco inválido"_w);
}
// The bank's number, and whether its branches have a check digit
static void TrataDadosColetadoServicoHzinho_Informacoes_Gerais_CB(const RegistroFixo& gerais) {
  auto banco = gerais.Numero(26, 28), digito = gerais.Numero(29, 29);
  Limpa({KALVOR_DADOS_CAPTURADOS});
  Grava(KALVOR_DADOS_CAPTURADOS, banco > 0 ? Valor(banco) : " ", 0);
  Grava(KALVOR_DADOS_CAPTURADOS, digito > 0 ? Valor(digito) : " ", 1);
}

bool TFrmMnu_Mod::PreparaServico(const Servico& servico) {
  auto& h = modulo.h;
  modulo.EsqueceServico();
  if (!RealizaCargaParametros(servico.grupo)) return false;
  h.SalvaDPCHIP();
  h.SalvaRede(ServicoHzinho_Informacoes_Gerais_CB);
  h.SalvaRede(ServicoHzinho_28_FormaPagamentoAutorizadasEmpresa);
  if (servico.versao) TrataVersaoTrvnCB();
  if (servico.banco == Servico::kConfereBanco && !VerificaDadosBanco()) return false;
  if (servico.banco != Servico::kSemBanco)
    TrataDadosColetadoServicoHzinho_Informacoes_Gerais_CB(h[ServicoHzinho_Informacoes_Gerais_CB]);
  if (servico.segundoGrupo && !RealizaCargaParametros(servico.segundoGrupo)) return false;
  return !servico.oferecido || servico.oferecido(h) || Encerra(kNaoHabilitada);
}

bool TFrmMnu_Mod::TrataConfirmacaoProprietarioCartaoPrePago() {
  GravaAudit(0, "Entra: TrataConfirmacaoProprietarioCartaoPrePago.");
  auto nome = Trim(modulo.h[ServicoHzinho_40_ConsultaCartaoPrePago](17, 46));
  if (nome.empty()) {
    constexpr auto kSemNome = "Erro Nome do Proprietário Inválido"_w;
    Caixa(kSemNome, bxError);
    return Encerra(kSemNome);
  }
  GravaAudit(0, "ConfirmaNomeProprietario");
  if (Caixa(nome, bxYesNo | bxInfo) != mrYes) return Encerra(801);
  GravaAudit(0, "Saiu: TrataConfirmacaoProprietarioCartaoPrePago.");
  return true;
}

}  // namespace jasko
