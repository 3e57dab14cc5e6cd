// Debit sales with a gift card or a prepaid one. They have no chip step, and a card that was typed needs a supervisor.
#include <algorithm>

#include "common/question_steps.h"
#include "modules/generic/cards/debit_sale.h"

namespace generico {

constexpr TDescritorTransacao TrnPrePago{
    32, MERCADORIA, TrnInicioDebito, {{KALVOR_TAXA_SERVICO, 4}, KALVOR_CODIGO_SEGURANCA}};
constexpr TDescritorTransacao TrnDebitoVistaPrePago{32, MERCADORIA, TrnPrePago,
    {{KALVOR_TIPO_DEBITO, "TCARTAO:"}, {KALVOR_TIPO_OPERACAO_CARTAO, "ENTRYMD:"},
        {KALVOR_DADOS_CAPTURADOS, "SUPERVISOR:"}}};
constexpr TDescritorTransacao TrnDebitoPrePagoVista{32, MERCADORIA, TrnPrePago,
    {{DORSEL_CPF_CNPJ, "DOC:"}, {KALVOR_TIPO_DEBITO, "TCARTAO:"}, {DORSEL_HABILITA_ALTERACAO_VALOR, "VLDISP:"},
        {KALVOR_TIPO_OPERACAO_CARTAO, "ENTRYMD:"}, kIdentificacao, kTrilhas, kChip, KALVOR_RESPOSTAS_FLUXO_PERGUNTAS,
        {KALVOR_SUPERVISOR, "SUPERVISOR:"}, {KALVOR_DATA_VENCIMENTO_CARTAO, "DATAVENC:"}, {KALVOR_CPF_CNPJ, "CPF:"},
        KALVOR_PERGUNTAS}};

class TFrmPrePago_Trn : public TFrmDeb_Trn {
 protected:
  virtual bool ColetaDadosCamposPerguntas() { return true; }
  void Estrada() override {
    if (!ValidaCamposForm() || !ColetaDadosCamposPerguntas() || !GravaCamposKalvor() || !VerificaCapturaSenha()) return;
    Limpa({KALVOR_DADOS_CAPTURADOS});
    if (EhCartaoDigitado()) {
      Limpa({KALVOR_SUPERVISOR});
      if (!ValidarOperador(kSupervisor)) return void(Encerra(801));
      Grava(KALVOR_DADOS_CAPTURADOS, PreencherZerosEsquerda(Trim(LeCampo(KALVOR_SUPERVISOR)), 20));
    }
    VerificaAutorizaTransacao();
    Encerra();
  }
};

struct TFrmVisPrePago_Deb : TFrmPrePago_Trn {
  TFrmVisPrePago_Deb() { IniciaDebito(*this, 1389, TrnDebitoVistaPrePago); }
  bool GravaCamposKalvor() override { return SemSupervisorDeCartaoLido() && TFrmPrePago_Trn::GravaCamposKalvor(); }
};
int FrmVisPrePago_Deb(Form* chamador) { return CriaExecutaForm<TFrmVisPrePago_Deb>(chamador); }

// ---- the host's questions about each product: up to three, of which those of kind 3 are answered by the POS's lists

static unsigned ProdutosDoPos(const TArrayPerguntas& perguntas) {
  constexpr std::pair<int, unsigned> kListas[] = {{1116, DORSEL_PRODUTO_CODIGO}, {1027, DORSEL_PRODUTO_QTD},
      {2018, DORSEL_PRODUTO_VALOR}, {1028, DORSEL_PRODUTO_PRECO}};
  unsigned n = 0;
  for (auto& pergunta : perguntas)
    for (auto [id, campo] : kListas)
      while (pergunta.tipo == "3" && Numero(pergunta.id, 0) == id && !Trim(LeCampo(campo, n)).empty()) ++n;
  return n;
}

// "1116,789"; empty where the list has no such question; none: given up
static std::optional<std::string> Resposta(
    const TTabelaDePerguntas& tabela, std::size_t lugar, unsigned produto, const std::string& titulo) {
  constexpr unsigned kPorCodigo[] = {DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_QTD, DORSEL_PRODUTO_PRECO},
                     kPorValor[] = {DORSEL_PRODUTO_VALOR, DORSEL_PRODUTO_QTD_RECEITA, DORSEL_CODIGO_SEGMENTO};
  if (tabela.tipoLista == 0 || lugar >= tabela.perguntas.size()) return "";
  auto& pergunta = tabela.perguntas[lugar];
  auto id = Numero(pergunta.id, 0);
  bool porCodigo = tabela.tipoLista == 1;
  if (porCodigo ? lugar == 0 && pergunta.tipo != "0" && pergunta.tipo != "3" : lugar == 2 && id <= 0) return "";

  std::optional<std::string> resposta;
  if (pergunta.tipo == "3") {
    resposta = RespostaDoPos(pergunta, (porCodigo ? kPorCodigo : kPorValor)[lugar], produto);
  } else if (!(resposta = FrmCap_LPerg(pergunta, titulo))) {
    return {};
  }
  return std::to_string(id) + "," + *resposta;
}

static std::optional<std::string> Respostas(
    const TTabelaDePerguntas& tabela, unsigned produtos, const std::string& titulo) {
  std::string texto;
  for (unsigned i = 0; i < produtos; ++i) {
    std::string r[3];
    for (std::size_t lugar = 0; lugar < std::size(r); ++lugar) {
      auto resposta = Resposta(tabela, lugar, i, titulo);
      if (!resposta) return {};
      r[lugar] = *resposta;
    }
    if (!r[0].empty()) texto += "LPERG:" + r[0] + "#";
    if (!r[1].empty()) texto += r[1] + (r[2].empty() ? ";" : "#");
    if (!r[2].empty()) texto += r[2] + (i + 1 < produtos ? ';' : '\0');
  }
  return texto;
}

// ---- the prepaid card

struct TFrmVis_PrePago : TFrmPrePago_Trn {
  Label lbCPFCGC{pnCaptura, Msg(589)};
  EditDocumento edCPFCGC{pnCaptura};
  Label lbTipoCartao{pnCaptura, Msg(2179)};
  ComboBox cbTipoCartao{pnCaptura, {{Msg(2230), 22}, {Msg(2231), 83}}, Msg(14)};  // with their transaction's code

  TFrmVis_PrePago() {
    IniciaDebito(*this, 423, TrnDebitoPrePagoVista);
    edCPFCGC.Visible = !PeloDocumento() && VerificaServico5("DOC:", '1');
    cbTipoCartao.Visible = VerificaServico4("22") && VerificaServico4("83");
    if (PeloDocumento()) Grava(KALVOR_TIPO_OPERACAO_CARTAO, "5");
  }
  bool ValidaCamposForm() override {
    if (!TFrmPrePago_Trn::ValidaCamposForm()) return false;
    CompletaCPF();
    if (!cbTipoCartao.Visible) return true;
    if (!cbTipoCartao.Chosen()) return Recusa(2183, cbTipoCartao, bxWarning);
    auto codigo = PreencherZerosEsquerda(std::to_string(cbTipoCartao.Chosen()->Value), 3);
    bCapturaSenha = bVerificaTrnEspecificaCapturaSenhaDiferenteDefault(codigo);
    return true;
  }
  bool GravaCamposKalvor() override {
    if (!edCPFCGC.Visible) Limpa({DORSEL_CPF_CNPJ});
    return TFrmPrePago_Trn::GravaCamposKalvor();
  }

  bool ColetaDadosCamposPerguntas() override {
    auto tabela = ParseLPerg(VerificaServico5String("LPERG:"));
    if (!VerificaServico5("PRODQ:") || tabela.perguntas.empty()) return true;
    Limpa({KALVOR_PERGUNTAS});
    auto produtos = ProdutosDoPos(tabela.perguntas);
    if (produtos == 0) return Encerra(1990);
    auto texto = Respostas(tabela, tabela.limite >= int(produtos) ? produtos : 0, lbTitulo.Caption);
    if (!texto) return false;
    bool cabe = texto->size() <= UINT16_MAX;
    if (!cabe || KalvorGravaCampo(KALVOR_PERGUNTAS, 0, texto->data(), std::uint16_t(texto->size())) < 0)
      return Encerra(1591);
    return std::ranges::all_of(tabela.perguntas, [this](auto& p) { return p.tipo != "1" || PerguntaNoPinpad(p); });
  }
  bool PerguntaNoPinpad(const TPergunta& p) {  // the message has no place for the answer
    if (ObtemCampoPinpad(p.texto, Formata(Msg(1187), {p.texto}), lbTitulo.Caption, p.minimo, p.maximo) != 0)
      return Encerra();
    Limpa({KALVOR_DIGITADO_NO_PINPAD});
    return true;
  }
};
int FrmVis_PrePago(Form* chamador) { return CriaExecutaForm<TFrmVis_PrePago>(chamador); }

}  // namespace generico
