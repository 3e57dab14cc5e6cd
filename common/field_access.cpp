// The fields of the transaction as texts, what keeps them over an exchange in between, and the refusals for the POS.
#include <algorithm>
#include <cstring>
#include <stdexcept>

#include "common/reply_lists.h"
#include "common/zarod.h"

constexpr std::size_t kLongestValue = 8192;
constexpr int kNoValue = -100, kBeyondTheList = -102;

static std::uint16_t Short(std::size_t number) {  // what does not fit becomes a number that the host link refuses
  return std::uint16_t(std::min<std::size_t>(number, 0xFFFF));
}

// ---- one value

int KalvorLeCampoMaxLen(unsigned id, unsigned ocorrencia, std::string& valor, std::size_t maximo) {
  char bytes[kLongestValue + 1];
  auto size = std::uint16_t(sizeof bytes);
  int result = KalvorLeCampo(Short(id), Short(ocorrencia), bytes, &size);
  valor.assign(bytes, result < 0 ? 0 : std::min<std::size_t>(size, maximo));
  explicit_bzero(bytes, size);  // it may have been a card or a password
  return result;
}
std::string LeCampo(unsigned id, unsigned ocorrencia) {
  std::string valor;
  int result = KalvorLeCampoMaxLen(id, ocorrencia, valor);
  if (result < 0 && result != kNoValue && result != kBeyondTheList)
    throw std::range_error(Formata("ERRO: %d em LeCampoString(%d, %d)", {result, id, ocorrencia}));
  valor.resize(std::min(valor.find('\0'), valor.size()));
  return valor;
}
int GravaCampoString(unsigned id, unsigned ocorrencia, const std::string& texto) {
  int result = KalvorGravaCampo(Short(id), Short(ocorrencia), texto.data(), Short(texto.size()));
  if (result < 0) throw std::range_error(Formata("ERRO: %d em GravaCampoString(%d, %d)", {result, id, ocorrencia}));
  return result;
}

Secret::~Secret() {
  resize(capacity());  // what an earlier, longer value left behind goes too
  explicit_bzero(data(), size());
}
Secret LeSegredo(unsigned id, std::size_t maximo) {
  Secret valor;
  KalvorLeCampoMaxLen(id, 0, valor, maximo);
  return valor;
}

bool Grava(std::initializer_list<std::pair<unsigned, Valor>> campos) {
  for (auto& [id, valor] : campos) Grava(id, valor);
  return true;
}
void Limpa(std::initializer_list<unsigned> ids) {
  for (auto id : ids) KalvorLimpaCampo(Short(id));
}
long long NumeroDe(CampoNumerico campo, long long senao, unsigned ocorrencia) {
  return Numero(LeCampo(campo.id, ocorrencia), senao);
}
Money CentavosDe(unsigned id, unsigned ocorrencia) { return Money::Read(LeCampo(id, ocorrencia)).value_or(Money()); }

// ---- the answer for the POS

int Resultado() {
  auto status = NumeroDe(DORSEL_STATUS_TRANSACAO, 255);
  return int(status) == status ? int(status) : 255;
}
bool PresetaRecusa(const std::string& texto) {
  Grava({{DORSEL_STATUS_TRANSACAO, "FF"}, {DORSEL_MENSAGEM_OPERADOR, texto}});
  return false;
}
bool PresetaRecusa(int mensagem) { return PresetaRecusa(Msg(mensagem)); }
bool PresetaRecusa() {
  Grava(DORSEL_STATUS_TRANSACAO, "FF");  // first: it counts even when there is no text
  return PresetaRecusa(801);
}

static void Answer(const std::string& status, const std::string& texto) {
  Grava({{DORSEL_STATUS_TRANSACAO, status}, {DORSEL_MENSAGEM_OPERADOR, texto}});
  KalvorGravaArquivo();
}
void EnviaArquivoErroPDV(int codigo, const std::string& texto) {
  if (codigo >= 256) codigo -= 255;
  if (codigo < 1 || codigo > 255) codigo = 255;
  Answer(ConvBinarioZonado(std::string(1, char(codigo))), texto);
}
void EnviaArquivoErroPDVEx(int codigo, const std::string& texto) {
  if (codigo > 0) return EnviaArquivoErroPDV(codigo, texto);
  Answer(codigo == 0 ? "00" : std::to_string(codigo), texto);
}
int MotivoDaRecusa(int codigo) {
  return codigo == KALVOR_VALOR_INVALIDO ? 790 : codigo == KALVOR_LISTA_INTERROMPIDA ? 820 : 0;
}
void NegaPedido(const std::string& texto) { EnviaArquivoErroPDV(255, texto); }
void NegaPedido(int mensagem) { NegaPedido(Msg(mensagem)); }

std::string RetornaMensagemTrivoDefault(const std::string& senao) {
  for (unsigned id : {KALVOR_SERVICO_D, KALVOR_SERVICO_RESPOSTA, DORSEL_MENSAGEM_OPERADOR})
    if (auto texto = Trim(LeCampo(id)); !texto.empty()) return texto;
  return senao;
}

void TrataCampoADM() {
  auto le = [](unsigned id) {
    auto valor = LeCampo(id);
    std::erase(valor, ';');  // it would push those behind it into each other's places
    return valor;
  };
  auto data = RemoveFormato(le(DORSEL_DATA_CUPOM)), hora = RemoveFormato(le(DORSEL_HORA_CUPOM));
  if (Numero(data, 1) == 0) {  // an answer may say so that there is none, and the POS may have sent it back
    data.clear();
    if (Numero(hora, 1) == 0) hora.clear();
  }
  std::string resto;
  for (unsigned id : {DORSEL_CUPOM_FISCAL, DORSEL_PARAMETRO_ADM_4, DORSEL_OPERADOR, DORSEL_MATRICULA_CONFERENTE})
    resto += le(id) + ";";
  if (data.empty() && hora.empty() && resto == ";;;;") return Limpa({KALVOR_HORA_ADM});
  if (data.empty()) data = DateText(Today(), "");
  if (hora.empty()) hora = HoraAtual();
  Grava(KALVOR_HORA_ADM, "ADM:" + data + ";" + hora + ";" + resto + ";;");
}

// ---- fields as they were before

KeepFields::KeepFields(std::initializer_list<unsigned> ids, Which which) : which_(which) {
  for (auto id : ids) Add(id);
}
void KeepFields::Add(unsigned id) {
  auto values = Occurrences(id);
  kept_.emplace_back(id, std::vector<Secret>(std::move_iterator(values.begin()), std::move_iterator(values.end())));
}
KeepFields::~KeepFields() {
  for (auto& [id, values] : kept_) {
    if (which_ == kEmptied && !Occurrences(id).empty()) continue;
    KalvorLimpaCampo(Short(id));
    for (std::size_t i = 0; i < values.size(); ++i)
      KalvorGravaCampo(Short(id), Short(i), values[i].data(), Short(values[i].size()));
  }
}

HelperExchange::HelperExchange(Kind kind) {
  if (kind != kSilent) return;
  before_.emplace(kReplyServices);
  for (auto id : {DORSEL_STATUS_TRANSACAO, DORSEL_MENSAGEM_OPERADOR}) before_->Add(id);
  for (auto id : kReplyNumbers) before_->Add(id);  // or a cancellation would go for this one
}
HelperExchange::~HelperExchange() {
  before_.reset();
  try {
    if (Resultado() == 0) PresetaRecusa();
  } catch (const std::exception& e) {
    Trace("HelperExchange", e.what());
  }
}

KeepTyped::KeepTyped() {
  constexpr unsigned kNotAmongThem[] = {DORSEL_STATUS_TRANSACAO, DORSEL_FINALIZACAO, DORSEL_MENSAGEM_OPERADOR,
      KALVOR_RESULTADO_MODULO, KALVOR_CAPTURA_CARTAO, KALVOR_ECHO, KALVOR_CARTAO};
  std::uint16_t count = 0;
  KalvorListaCampos(nullptr, &count);
  std::vector<std::uint16_t> ids(count);
  if (KalvorListaCampos(ids.data(), &count) != 0) throw std::runtime_error("the fields cannot be listed");
  for (unsigned id : ids)
    if (std::ranges::count(kNotAmongThem, id) == 0) fields_.Add(id);
}
KeepTyped::~KeepTyped() {
  if (forgotten_ || KalvorRespondida() == 1) {  // the answer has wiped the secrets: they must not return
    fields_.Forget();
    card_.Forget();
    return;
  }
  HelperExchange givenUp(HelperExchange::kAsked);        // leaves no success behind
  if (LeSegredo(KALVOR_CARTAO).empty()) card_.Forget();  // it is to be read again
}
