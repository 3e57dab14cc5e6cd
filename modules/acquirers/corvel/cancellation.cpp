/*
 * Cancels a credit or debit sale in two exchanges with the host. The form first asks for the sale;
 * if it is found, the operator confirms and the cancellation itself is sent, and if the host
 * answers V8 instead, the operator may go on without its log. The search leaves its findings in
 * the module's vendaEncontrada and ServicoC1, which later decide the mode, the transaction code
 * and the question to the operator. A refusal is set in advance before each confirmation, so
 * giving up never looks like success.
 */
#include "modules/acquirers/corvel/cancellation.h"

#include "modules/acquirers/corvel/messages.h"

namespace corvel {

constexpr auto kPergunta = "Confirma Cancelamento ?";

// Only a clear yes counts; a box closed in another way is a no. The pending window messages are
// handled before the caller goes on, so the screen is redrawn before a new exchange.
static bool Confirmado(const std::string& pergunta) {
  int resposta = MsgBox(pergunta, Estado<TCorvelMain>().TITULO_APLICACAO, bxYesNo | bxInfo);
  Application.ProcessMessages();
  return resposta == mrYes;
}

// Looks for the product of the card in the list from the last search. If it is not there, the
// first entry stands in for it, and an empty list gives a default entry, so the caller always gets
// a value.
Cancelavel EntradaDoProduto() {
  auto& lista = Estado<TCorvelMain>().ServicoC1;
  auto entrada = std::ranges::find(lista, Trim(LeCampo(KALVOR_PRODUTO_BIN)), &Cancelavel::codigo);
  return entrada != lista.end() ? *entrada : lista.empty() ? Cancelavel{} : lista[0];
}

// Credit gives 21 if cancelling captures is enabled and credit itself is not; otherwise 55 for a
// typed card and 54 for one that was read. Debit gives 35 and a reservation 19. For another type
// nothing is written, and the earlier code stays.
void GravaCodigoCancelamento(int tipo) {
  bool deCaptura = TransacoesHabilitadasDorsel(DORSEL_TRANSACAO_HABILITADA_CANCEL_CAPTURA_PRE) &&
                   !TransacoesHabilitadasDorsel(DORSEL_TRANSACAO_HABILITADA_CREDITO);
  if (tipo == kCredito) Grava(KALVOR_CODIGO_TRANSACAO, deCaptura ? "21" : EhCartaoDigitado() ? "55" : "54");
  if (tipo == kDebito) Grava(KALVOR_CODIGO_TRANSACAO, "35");
  if (tipo == kPreAutorizacao) Grava(KALVOR_CODIGO_TRANSACAO, "19");
}

// An empty amount means the whole sale. The POS's field is filled only for a part: of a sale of
// 9000, a cancellation of 5000 is written there, one of 9000 leaves it empty. The comparison is
// one of texts, so the format is removed first.
void GravaValorCancelamento() {
  auto valor = RemoveFormato(LeCampo(KALVOR_VALOR_CANCELAMENTO)), venda = LeCampo(DORSEL_VALOR_TOTAL);
  if (valor.empty()) Grava(KALVOR_VALOR_CANCELAMENTO, valor = venda);
  Grava(DORSEL_VALOR_CANCELAMENTO, valor != venda ? Dollar(valor) : "");
}

// Shows just the first six and last four digits: 1234567890123456=2512 becomes 123456-3456. The
// number ends at the "=" of the track, searched from the second character on; if the source is
// blank, KALVOR_CARTAO is used.
static std::string CartaoAbreviado() {
  auto cartao = LeSegredo(EhCartaoDigitado() ? KALVOR_CARTAO_DIGITADO : KALVOR_TRILHA_2);
  if (cartao.starts_with("CMT:")) cartao.erase(0, 4);
  if (cartao.find_first_not_of(' ') == cartao.npos) cartao = LeSegredo(KALVOR_CARTAO);
  Secret numero = cartao.substr(0, cartao.find('=', 1));
  return numero.substr(0, 6) + "-" + RightString(numero, 4);
}
bool ConfirmaFormataCancelamento() {
  auto data = LeCampo(DORSEL_DATA_TRANSACAO);
  // The date is day, month and four-digit year, of which the last two digits are shown: 15062024
  // reads 15/06/24.
  return Confirmado(Formata("Cartão %s\nData %s/%s/%s\nValor Venda\n%s\nValor a Canc.\n%s\nDoc %s\n%s\n\r"_w,
      {CartaoAbreviado(), Trecho(data, 1, 2), Trecho(data, 3, 4), Trecho(data, 7, 8),
          Dollar(LeCampo(DORSEL_VALOR_TOTAL)), Dollar(LeCampo(KALVOR_VALOR_CANCELAMENTO)),
          LeCampo(DORSEL_NUM_DOCUMENTO), kPergunta}));
}

namespace {

class TFrmCnc_Trn : public modelo::TFrmCnc_Trn<TFrmTrn_Mod> {
 public:
  TFrmCnc_Trn(std::string titulo, const char* modalidade) : modalidade_(modalidade) {
    lbTitulo.Caption = std::move(titulo);
    pDescritorTrn = TrnCancelamento;
    Limpa({KALVOR_COD_AUTORIZACAO_VENDA});  // so far it is the login of the supervisor, who has just agreed
    subfuncao = "43";
    edValor.Hint = Msg(19);
    lbNumDocumento.Caption = "NSU:";
    edNumDocumento.MaxLength = kDigitosNsu;
    edNumDocumento.reabre = true;
  }
  bool ValidaCamposForm() override {
    if (!edValor.Valida(*this)) return false;
    if (!DataAteHoje(edDtTransacao.Text())) return Avisa(Msg(787), edDtTransacao, bxWarning);
    // The NSU must have all six digits, and the field takes no more than six.
    return edNumDocumento.Valor().size() >= kDigitosNsu ||
           edNumDocumento.Recusa(*this, edNumDocumento.campo.vazio, bxWarning);
  }
  bool GravaCamposKalvor() override {
    if (!TFrmTrn_Mod::GravaCamposKalvor()) return false;
    GravaValorCancelamento();
    // The type from the host's list wins; a missing, zero or unreadable one falls back to the
    // product's own type.
    auto tipo = int(Numero(EntradaDoProduto().tipo, 0));
    GravaCodigoCancelamento(tipo != 0 ? tipo : modulo.Produto.Tipo());
    // The mode follows the result of the search, so fields written after the sale was found go out
    // with kComLog.
    return Grava({{KALVOR_MODO_CANCELAMENTO, modulo.vendaEncontrada ? kComLog : kConsultaLog},
        {KALVOR_MODALIDADE_CANCELAMENTO, modalidade_}});
  }

 private:
  static constexpr std::size_t kDigitosNsu = 6;

  void Estrada() override {
    modulo.Produto.Desliga(ProdutoCartao::kParametroChip);
    // The order matters: the chip's data must be there before the fields are written. A failure at
    // any step ends here without asking the host, and the date of the sale is cleared on this way
    // out too.
    if (!ValidaCamposForm() || !VerificaObtemDadosEmv() || !FormataDadosCartaoPinpad() || !GravaCamposKalvor())
      return Limpa({DORSEL_DATA_TRANSACAO});
    ProcuraVenda();
    if (modulo.vendaEncontrada)
      CancelaComLog();
    else if (HostDisse("V8"))
      CancelaSemLog();
    else
      Conclui();
    Limpa({KALVOR_CODIGO_SEGURANCA, DORSEL_DATA_TRANSACAO});
  }

  // That the host has found the sale must never reach the POS as "cancelled".
  void ProcuraVenda() {
    HelperExchange consulta(HelperExchange::kAsked);
    {
      KeepFields daVenda{KALVOR_SERVICO_1, DORSEL_DATA_TRANSACAO, DORSEL_NUM_DOCUMENTO};
      ProcuraRemoveServico(KALVOR_SERVICO_R, 'R', "10");
      // The search uses the cancellation's message with another flag. The whole descriptor is set
      // back afterwards, so that the real cancellation does not go out as a query.
      pDescritorTrn.flag = CONSULTA;
      Envia();
      pDescritorTrn = TrnCancelamento;
    }
    Application.ProcessMessages();
    AnalisaDadosCartao();  // the reply says anew whether the chip takes part
    modulo.vendaEncontrada = Resultado() == 0;
    auto registro = ProcuraServico(true, KALVOR_REGISTROS_SERVICO, 'C', "1");
    // The record's first character is left out, and the rest becomes the list that
    // EntradaDoProduto reads. Each search replaces the list of the one before.
    modulo.ServicoC1 = TrataServicoC1(Trecho(registro, 2, registro.size()));
  }

  bool OperadorConfirma() {
    if (!VerificaCapturaCSEG_EMBOSSO()) return false;
    // Debit, and products without a value of their own, get a simple question. Otherwise the
    // amount is asked for first and then shown in the full summary; giving up the amount skips
    // that summary.
    if (!EntradaDoProduto().valor || TipoDeVenda() == kVendaDebito) return Confirmado(TrataServicoM(kPergunta, 128));
    return CapturaValorCancelamento() && ConfirmaFormataCancelamento();
  }
  void CancelaComLog() {
    // The search has just ended with result 0. The refusal must overwrite it before the operator
    // is asked, or a "no" would reach Conclui as an accepted cancellation.
    PresetaRecusa();
    if (OperadorConfirma()) {
      Limpa({KALVOR_SERVICO_D});
      TFrmTrn_Mod::Estrada();
    }
    // If the exchange has already been answered, its result has been dealt with; only otherwise is
    // the form concluded here.
    if (!KalvorRespondida()) Conclui();
  }

  void CancelaSemLog() {
    constexpr auto kCancelada = "    Operacao        Cancelada";
    if (!Confirmado(TextoDoHost() + ". Continua?")) return Conclui(kCancelada);
    // Leaving the selection just closes the form as cancelled, with no conclusion. After it the
    // refusal is set in advance, and FrmCap_CAut_Vlr takes over the rest.
    if (!SelecionaTransacao()) return void(ModalResult = mrCancel);
    PresetaRecusa();
    if (!VerificaCapturaCSEG_EMBOSSO()) return Conclui(kCancelada);
    FrmCap_CAut_Vlr(nullptr);
    ModalResult = mrOk;
  }

  void MostraNoPinpad(bool aceita) override { DevolveCartao(aceita ? kAceitaNoPinpad : kNaoAceitaNoPinpad); }
  // Result 0 decides everything: the pinpad shows the acceptance and the operator gets the return
  // text. With another result the pinpad shows the caller's text, by default the common refusal.
  void Conclui(const char* seRecusada = kNaoAceitaNoPinpad) {
    DevolveCartao(Resultado() == 0 ? kAceitaNoPinpad : seRecusada);
    if (Resultado() == 0) MostraRetornoOpr();
    Encerra();
  }

  // "0" for credit and "1" for debit, sent as KALVOR_MODALIDADE_CANCELAMENTO. The form keeps the
  // bare pointer, so the text must outlive it, as the literals below do.
  const char* modalidade_;
};

struct TFrmCrd_Cnc : TFrmCnc_Trn {
  TFrmCrd_Cnc() : TFrmCnc_Trn("CANCELAMENTO DE CARTÃO DE CRÉDITO"_w, "0") {}
};
struct TFrmDeb_Cnc : TFrmCnc_Trn {
  TFrmDeb_Cnc() : TFrmCnc_Trn("CANCELAMENTO DE CARTÃO DE DÉBITO"_w, "1") {}
};

}  // namespace

int FrmCrd_Cnc(Form* chamador) { return CriaExecutaForm<TFrmCrd_Cnc>(chamador); }
int FrmDeb_Cnc(Form* chamador) { return CriaExecutaForm<TFrmDeb_Cnc>(chamador); }

}  // namespace corvel
