// A bill may use up a limit of the shop that the host gives back, document by document, once the POS has confirmed the
// payment. Until then the documents wait in a file, which the host link puts aside with the reference of the answer.
#include <filesystem>

#include "modules/banking/jasko/forms.h"

namespace jasko {

constexpr auto kArquivo = "RestabeleceLimite.ini", kResumo = "RESTABELECELIMITE";

static std::string Secao(long long numero) { return PreencherZerosEsquerda(std::to_string(numero), 4); }
static void ApagaArquivo() {
  std::error_code semEfeito;  // the file then keeps the reference of its own answer, and is never used again
  if (auto arquivo = FindFile(kArquivo); !arquivo.empty()) std::filesystem::remove(arquivo, semEfeito);
}

void GravaArquivoRestabeleceLimite() {
  ApagaArquivo();  // of a payment that the POS has never heard of
  IniFile arquivo(kArquivo);
  int quantos = 0;
  for (auto& registro : RegistrosH(ServicoHzinho_Restabelece_Limite)) {
    // The host counts the documents of the message, not those of the POS, of which some may have been refused.
    auto ocorrencia = unsigned(registro.Numero(3, 4) - 1);
    auto enviado = [&](unsigned campo) {
      Secret valor;
      if (ocorrencia < 100) KalvorLeCampoMaxLen(campo, ocorrencia, valor);
      return RemoveFormato(valor);
    };
    auto ou = [](const std::string& texto, const std::string& senao) { return texto.empty() ? senao : texto; };
    auto valor = ou(enviado(KALVOR_RESPOSTA_PERGUNTA_1), enviado(DORSEL_VALOR_TOTAL));
    if (valor.empty()) continue;  // the message had no such document
    const std::pair<const char*, std::string> chaves[] = {{"Rede", registro(5, 7)},
        {"Sequencial", Trim(registro(3, 4))}, {"Valor", valor},
        {"FormadeEntrada", ou(enviado(KALVOR_RESPOSTA_PERGUNTA_5), LeCampo(DORSEL_TIPO_ENTRADA))},
        {"CodigodeBarras", ou(enviado(KALVOR_DOCUMENTO_PORTADOR), enviado(DORSEL_DOCUMENTO))},
        {"DataFiscal", DateText(Today(), "")}};
    ++quantos;
    for (auto& [chave, texto] : chaves) arquivo.Set(Secao(quantos), chave, texto);
  }
  if (quantos == 0) return;
  arquivo.Set(kResumo, "Quantidade", std::to_string(quantos));
  arquivo.Set(kResumo, "Subfuncao", Modulo().TrnCNC ? "0" : "1");
  Grava(KALVOR_MARCA_RESTABELECE_LIMITE, "1");
}

constexpr TDescritorTransacao TrnRestabeleceLimite{197, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, DORSEL_VALOR_TOTAL, DORSEL_TIPO_ENTRADA, {DORSEL_DOCUMENTO, 4}}};
constexpr TDescritorTransacao TrnRestabeleceLimiteCnc{
    198, CONSULTA, TrnRestabeleceLimite, {{DORSEL_DATA_TRANSACAO, 8}}};

namespace {
struct TFrmMod_RestabeleceLimite : TFrmEspera {
  TFrmMod_RestabeleceLimite()
      : TFrmEspera(TrnRestabeleceLimite, "Restabelece Limite", "Aguarde... Executando Transação Restabelece Limite"_w) {
  }
};
struct TFrmMod_RestabeleceLimiteCnc : TFrmEspera {
  TFrmMod_RestabeleceLimiteCnc()
      : TFrmEspera(TrnRestabeleceLimiteCnc, "Cancelamento Restabelece Limite",
            "Aguarde... Executando Cancelamento Transação Restabelece Limite"_w) {}
};
}  // namespace

template <class Espera>
static void EnviaDocumentos(const IniFile& arquivo) {
  constexpr long long kMaximo = 9999;
  KeepFields pedido{
      KALVOR_REDE_DESTINO, DORSEL_VALOR_TOTAL, DORSEL_TIPO_ENTRADA, DORSEL_DOCUMENTO, DORSEL_DATA_TRANSACAO};
  auto form = CreateForm<Espera>();
  for (long long i = 1; i <= std::min(arquivo.Number(kResumo, "Quantidade"), kMaximo); ++i) {
    auto le = [&](const char* chave) { return arquivo.Text(Secao(i), chave); };
    Grava({{KALVOR_REDE_DESTINO, "93"}, {DORSEL_VALOR_TOTAL, le("Valor")}, {DORSEL_TIPO_ENTRADA, le("FormadeEntrada")},
        {DORSEL_DOCUMENTO, le("CodigodeBarras")}, {DORSEL_DATA_TRANSACAO, le("DataFiscal")}});
    if (!form->Realiza_Consulta())  // it is not sent again
      GravaAudit(0, Formata("Restabelece Limite: documento %d recusado (%d)", {i, Resultado()}));
  }
}
void RestabeleceLimite() {
  IniFile arquivo(kArquivo);
  ApagaArquivo();  // first: after a crash the POS repeats its word, and a limit must not be given back twice
  arquivo.Flag(kResumo, "Subfuncao") ? EnviaDocumentos<TFrmMod_RestabeleceLimite>(arquivo)
                                     : EnviaDocumentos<TFrmMod_RestabeleceLimiteCnc>(arquivo);
}

}  // namespace jasko
