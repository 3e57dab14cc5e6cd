#include "modules/templates/question_forms.h"

#include <algorithm>
#include <memory>

#include "modules/templates/card_reading.h"
#include "modules/templates/question_entry.h"

namespace modelo {

// ---- the questions on one screen

namespace {
struct TFrmCap_Perg : TFrmColetaCampo_Mod<TFrmMod> {
  std::vector<std::unique_ptr<EntradaPergunta>> entradas;
  TFrmCap_Perg() { lbTitulo.Caption = Msg(1685); }
  bool ValidaCamposForm() override {
    return std::ranges::all_of(entradas, [this](auto& e) { return e->Valida(*this); });
  }
};
}  // namespace

// One for each question; empty for those that found no room. None at all: given up.
static std::vector<std::string> FrmCap_Perg(const TArrayPerguntas& perguntas, std::size_t lugares, bool simples) {
  auto form = CreateForm<TFrmCap_Perg>();
  for (auto& p : perguntas)
    if (form->entradas.size() < lugares)
      form->entradas.push_back(std::make_unique<EntradaPergunta>(form->pnCaptura, p, simples));
  std::vector<std::string> respostas;
  if (form->ShowModal() != mrOk) return respostas;
  for (auto& e : form->entradas) respostas.push_back(e->Resposta());
  respostas.resize(perguntas.size());
  return respostas;
}
static std::string Item(const TPergunta& p, const std::string& resposta) {
  return "PERG:" + p.id + "," + resposta + "," + p.tipo + ";";
}

// ---- in the road

void TrataCamposFuelControl() {
  constexpr std::pair<const char*, unsigned> kDados[] = {
      {"KM:", DORSEL_KM}, {"MATR:", DORSEL_MATRICULA}, {"PLACA:", DORSEL_PLACA}};
  for (auto [tag, campo] : kDados)
    if (!VerificaServico5(tag, '1')) Limpa({campo});
  bool completo = !LeCampo(DORSEL_CODIGO_PRODUTO).empty() && !RemoveFormato(LeCampo(DORSEL_LITROS)).empty();
  if (VerificaServico5("LITR:", '1') && !completo) Limpa({DORSEL_CODIGO_PRODUTO, DORSEL_LITROS});
}

static bool SemPerguntas() {  // administrative functions, and the cancellation of a fuel sale
  auto funcao = NumeroDe(KALVOR_FUNCAO);
  return (funcao == kPedidoADM && LeCampo(KALVOR_PERGUNTAS_DA_FUNCAO) != "1") ||
         (funcao == kPedidoCancela && TipoDeVenda() == kVendaCreditoFrota);
}
bool VerificaTrataCamposPerguntas(TFrmMod& form, const std::string& fim) {
  constexpr std::size_t kLugares = 5, kEnviadas = 10;
  if (SemPerguntas()) return true;
  TrataCamposFuelControl();
  TArrayPerguntas lidas, perguntas;
  TRespostasPerguntas porTipo;
  VerificaServico5Perguntas(lidas, porTipo);
  for (auto& p : lidas)  // the host may repeat one
    if (std::ranges::find(perguntas, p.id, &TPergunta::id) == perguntas.end()) perguntas.push_back(p);
  if (perguntas.empty()) return true;
  if (perguntas.size() > kEnviadas) perguntas.resize(kEnviadas);

  auto respostas = FrmCap_Perg(perguntas, kLugares, false);
  if (respostas.empty()) return false;
  std::string itens;
  for (std::size_t i = 0; i < perguntas.size(); ++i) itens += Item(perguntas[i], respostas[i]) + fim;
  bool gravou = KalvorGravaCampo(KALVOR_PERGUNTAS, 0, itens.data(), std::uint16_t(itens.size())) >= 0;
  return gravou || form.Encerra(1591);
}

// A card that answers pays nothing: the sale goes on with its own card, PIN and rules.
static std::optional<Secret> RespostaDoCliente(TFrmMod& form, const TPergunta& p) {
  constexpr std::size_t kMaiorCartao = 37;
  KeepFields queVende{KALVOR_CARTAO};  // the rest would leave out a card that the answer has emptied
  KeepTyped daVenda;
  bool cartao = p.tipo == "2";
  int rede = int(NumeroDe(KALVOR_REDE_DESTINO));
  LeituraCartao leitura{.consulta = kRedeDestino, .tipoVenda = kVendaDebito, .redeEspecial = "1", .rede = rede};
  auto aviso = Formata(Msg(1187), {p.texto});
  bool respondeu = cartao ? LeCartaoDaRede(&form.lbMensagem, leitura)
                          : ObtemCampoPinpad(p.texto, aviso, form.lbTitulo.Caption, p.minimo, p.maximo) == 0;
  if (KalvorRespondida() == 1) queVende.Forget();  // the answer to the POS has wiped it
  if (!respondeu) return {};
  return cartao ? LeSegredo(KALVOR_CARTAO, kMaiorCartao) : Secret(LeCampo(KALVOR_DIGITADO_NO_PINPAD));
}
std::optional<std::string> PerguntasOperadorCliente(TFrmMod& form) {
  constexpr std::size_t kLugares = 10;
  TArrayPerguntas perguntas, doOperador;
  TRespostasPerguntas porTipo;
  VerificaServico5Perguntas(perguntas, porTipo);
  // The chip that pays has its steps still to come. With another card in the pinpad they would be that one's, so the
  // question stays without an answer.
  bool soUmCartao = form.MensagemTem(KALVOR_DADOS_EMV);
  auto doCliente = [](auto& p) { return p.tipo == "1" || p.tipo == "2"; };
  std::ranges::remove_copy_if(perguntas, std::back_inserter(doOperador), doCliente);
  std::vector<std::string> respostas;
  if (!doOperador.empty() && (respostas = FrmCap_Perg(doOperador, kLugares, true)).empty()) return {};

  std::string itens;
  auto digitada = respostas.begin();
  for (auto& p : perguntas) {
    if (!doCliente(p)) {
      itens += Item(p, *digitada++);
      continue;
    }
    if (p.tipo == "2" && soUmCartao) {
      itens += Item(p, "");
      continue;
    }
    auto resposta = RespostaDoCliente(form, p);
    if (!resposta) {
      form.Encerra();
      return {};
    }
    itens += Item(p, *resposta);
  }
  return itens;
}

// ---- one question of a list

namespace {
struct TFrmCap_LPerg : TFrmColetaCampo_Mod<TFrmMod> {
  Label lbPergunta1{pnCaptura};
  EditResposta edPergunta1{pnCaptura};
  TPergunta pergunta;

  bool ValidaCamposForm() override {  // too short an answer matters only to some questions
    auto resposta = edPergunta1.Resposta();
    if (int(resposta.size()) >= pergunta.minimo) return true;
    auto n = Numero(resposta, -1);
    int mensagem = 0;
    switch (Numero(pergunta.id, 0)) {
      case 1027:
      case 2105:
      case 2106:
        mensagem = n < 0 ? 1822 : 1815;
        break;
      case 1028:
      case 2018:
        mensagem = resposta.empty() ? 26 : n <= 0 ? 790 : 0;
        break;
      case 1116:
      case 2459:
        mensagem = n < 0 ? 1822 : 0;
    }
    return mensagem == 0 || Recusa(mensagem, edPergunta1, bxWarning);
  }
};
}  // namespace
std::optional<std::string> FrmCap_LPerg(const TPergunta& pergunta, const std::string& titulo) {
  auto form = CreateForm<TFrmCap_LPerg>();
  form->lbTitulo.Caption = titulo;
  form->lbPergunta1.Caption = pergunta.texto;
  form->pergunta = pergunta;
  form->edPergunta1.Inicia(pergunta);
  return form->ShowModal() == mrOk ? std::optional(form->edPergunta1.Resposta()) : std::nullopt;
}

}  // namespace modelo
