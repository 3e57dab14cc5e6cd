#include "modules/banking/jasko/document_series.h"

namespace jasko {

long long Serie::Total() const {
  long long total = 0;
  for (auto& documento : aceitos) total += documento.total;
  return total;
}

bool Serie::AchaDocumento() {
  constexpr int kSemValor = -100;  // a blank one; behind the last there is less than that
  std::string documento;
  for (auto i = IndiceAtual; KalvorLeCampoMaxLen(DORSEL_DOCUMENTO, i, documento) >= kSemValor; ++i)
    if (!Trim(documento).empty()) return IndiceAtual = i, true;
  return false;
}

constexpr auto kAceito = "Consulta pagamento OK";
void Serie::Resultado::Grava(unsigned indice) const {
  ::Grava(DORSEL_VALOR_EM_ABERTO, emAberto, indice);
  ::Grava(DORSEL_MENSAGEM_DOCUMENTO, texto, indice);
  ::Grava(DORSEL_VALOR_PAGO, pago, indice);
}

bool Serie::Aceita(DocumentoAceito documento, const std::string& formas) {
  bool emComum = false;
  for (std::size_t i = 0; i < formas.size() && i < Forma_Pagto.size(); ++i)
    emComum |= formas[i] == '1' && Forma_Pagto[i] == '1';
  if (!emComum) {
    Recusa("Não existe formas de pagamento em zarod"_w, std::to_string(documento.total));
    return false;
  }
  // A total that is typed with the payment is that of one bill. Where a discount takes the whole value, 0 is the total,
  // and only a payment of nothing else would have it typed.
  auto semTotal = [](const DocumentoAceito& d) { return d.total == 0 && d.valor + d.acrescimos > d.desconto; };
  if (!aceitos.empty() && (Total() + documento.total == 0 || semTotal(aceitos.front()) || semTotal(documento))) {
    Recusa("Pagamento em conjunto não permitido"_w);
    return false;
  }
  Forma_Pagto = PreencherBrancosDireita(formas, 4);
  Resultado{std::to_string(documento.total), kAceito}.Grava(IndiceAtual);  // nothing is paid yet
  documento.codigo = Documento();
  documento.indice = IndiceAtual;
  documento.aberto = documento.total == 0;
  aceitos.push_back(std::move(documento));
  if (auto& daVez = TabelaServicoQ_082_DadosConsultaCodigoBarras.dados; !daVez.empty())
    valoresAdicionais = {std::move(daVez)};
  return Grava(DORSEL_VALOR_TOTAL, Total());
}
void Serie::Recusa(const std::string& motivo, const std::string& emAberto) {
  Resultado resultado{emAberto, motivo};
  resultado.Grava(IndiceAtual);
  if (!Digitado) recusados_[IndiceAtual] = resultado;
}
void Serie::RecusaExcedentes() {
  for (; AchaDocumento(); ++IndiceAtual) Recusa("Excede a quantidade de pagamentos");
}
void Serie::RepeteRecusas() const {
  for (auto& [indice, resultado] : recusados_) resultado.Grava(indice);
}

void Serie::AssumeValor(long long digitado) {
  if (aceitos.size() == 1 && Aberto()) aceitos.front().total = digitado;
}

// Written for each message: a card's module uses the same fields for its own lists.
void Serie::GravaDocumentos(TDescritorTransacao& trn) const {
  for (unsigned i = 0; i < aceitos.size(); ++i) {
    auto& d = aceitos[i];
    const std::pair<unsigned, Valor> campos[] = {{KALVOR_RESPOSTA_PERGUNTA_1, d.total},
        {KALVOR_RESPOSTA_PERGUNTA_2, d.valor}, {KALVOR_RESPOSTA_PERGUNTA_3, d.acrescimos},
        {KALVOR_RESPOSTA_PERGUNTA_4, d.desconto}, {KALVOR_RESPOSTA_PERGUNTA_5, d.tipoEntrada},
        {KALVOR_DOCUMENTO_PORTADOR, d.codigo}, {KALVOR_DATA_VENCIMENTO, d.vencimento}};
    for (auto& [campo, valor] : campos) Grava(campo, valor, i);
  }
  auto* grupo = std::ranges::find(trn.fields, KALVOR_REPETIDOR, &TCampoDescritor::id);
  if (grupo != std::end(trn.fields)) grupo->occurrence = std::uint16_t(aceitos.size());
}

std::map<std::size_t, RegistroFixo> Serie::NaoPagos() const {  // each names its document by its turn in the message
  std::map<std::size_t, RegistroFixo> porIndice;
  for (auto& registro : RegistrosDe(KALVOR_RESULTADO_DOCUMENTO)) {
    auto numero = registro.Numero(3, 4);
    if (registro(1, 2) == "01" && numero >= 1 && numero <= std::ssize(aceitos))
      porIndice.try_emplace(std::size_t(numero) - 1, registro);
  }
  return porIndice;
}
static std::string Motivo(const RegistroFixo& registro) { return registro(65, 64 + 255).c_str(); }
void Serie::TrataRespostaDocumentos() const {
  bool aprovado = ::Resultado() == 0;
  if (aprovado)
    for (auto& d : aceitos) Resultado{"0", kAceito, std::to_string(d.total)}.Grava(d.indice);
  for (auto& [indice, registro] : NaoPagos())
    Resultado{registro(53, 64), Motivo(registro)}.Grava(aceitos[indice].indice);
  if (aprovado && NaoPago() > 0) Grava(DORSEL_VALOR_TOTAL, Total() - NaoPago());
}
long long Serie::NaoPago() const {
  long long total = 0;
  for (auto& [indice, registro] : NaoPagos()) total += aceitos[indice].total;
  return total;
}
void Serie::ExigePagos(bool todos) const {
  auto faltam = NaoPagos();
  if (::Resultado() != 0 || faltam.empty() || (!todos && faltam.size() < aceitos.size())) return;
  auto motivo = Motivo(faltam.begin()->second);
  modelo::DizAoCartao("05");
  Limpa({KALVOR_SERVICO_D, KALVOR_SERVICO_RESPOSTA});  // the operator would read there that all is approved
  PresetaRecusa(motivo.empty() ? "Pagamento não efetuado"_w : motivo);
}

}  // namespace jasko
