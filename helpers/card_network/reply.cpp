#include "helpers/card_network/reply.h"

#include "helpers/card_network/choice_form.h"

namespace olvar {

void Mostra(ui::Label* lbMensagem, const std::string& texto) {
  if (!lbMensagem) return;
  lbMensagem->Caption = texto;
  ui::Application.ProcessMessages();
}
bool PresetaRecusaPropria(int mensagem) {
  Limpa({KALVOR_SERVICO_D, KALVOR_SERVICO_RESPOSTA});  // the host's texts would be read before this one
  return PresetaRecusa(mensagem);
}

// ---- lines of credit: "019T00", their number, then code, name, a block, a flag, and data with their length in front

namespace {
struct TDadosLinhasCredito {
  std::string codigo, nome, bloco, indicador, dados;
};
}  // namespace
static std::vector<TDadosLinhasCredito> LeLinhasCredito() {
  constexpr std::string_view kPrefixo = "019T00";
  auto registro = ProcuraServicoEx(KALVOR_REGISTROS_Q, 'Q', std::string(kPrefixo));
  std::size_t posicao = kPrefixo.size();
  auto proximo = [&](std::size_t tamanho) {
    auto texto = posicao < registro.size() ? registro.substr(posicao, tamanho) : "";
    posicao += tamanho;
    return texto;
  };
  std::vector<TDadosLinhasCredito> linhas;
  for (auto quantas = Numero(proximo(2), 0); quantas > 0 && posicao < registro.size(); --quantas) {
    TDadosLinhasCredito linha{proximo(4), proximo(16), proximo(14), proximo(1), ""};
    linha.dados = proximo(std::size_t(std::max(0LL, Numero(proximo(3), 0))));
    linhas.push_back(linha);
  }
  if (posicao != registro.size()) linhas.clear();  // damaged: no line of it can be trusted
  return linhas;
}

void TrataLinhasCredito(Cartao& cartao) {
  Limpa({KALVOR_LINHA_CREDITO});
  auto linhas = LeLinhasCredito();
  if (linhas.empty()) return;
  std::vector<ui::Item> itens;
  for (auto& linha : linhas) itens.emplace_back(linha.codigo + " - " + linha.nome, int(itens.size()) + 1);
  int escolhida = linhas.size() == 1 ? 1 : Escolhe(1480, 1481, std::move(itens));
  if (escolhida < 1) return;
  auto& linha = linhas[std::size_t(escolhida) - 1];
  Grava(KALVOR_LINHA_CREDITO, linha.codigo);  // so that the module need not ask again
  cartao.servico1[kEmbosso] = linha.bloco[11];
  AdicionaPrefixoServico5(linha.dados);
  if (linha.indicador != "S") Limpa({DORSEL_HABILITA_ALTERACAO_VALOR});
}

// ---- settings

// The first characters of what was read: never the whole number
static std::string InicioDoCartao() {
  constexpr std::size_t kInicio = 7;
  auto le = [](unsigned campo, std::string_view prefixo = "") {
    std::string texto;
    KalvorLeCampoMaxLen(campo, 0, texto, kInicio + prefixo.size());
    return texto.substr(texto.starts_with(prefixo) ? prefixo.size() : 0, kInicio);
  };
  if (LeCampo(KALVOR_TIPO_OPERACAO_CARTAO) == "1")
    for (auto& trilha : {le(KALVOR_TRILHA_2, "CMT:"), le(KALVOR_TRILHA_1)})
      if (trilha.size() == kInicio) return trilha;
  return le(KALVOR_CARTAO);
}
void TrataNomeBinConfigurado() {
  IniFile ini("ClienteTrn.ini");
  for (std::string chave : {"Bin01", "Bin02", "Bin03", "Bin04", "Bin05"}) {
    auto prefixo = ini.Text("IDENTCARTAO", chave);
    if (prefixo.empty() || InicioDoCartao().find(prefixo) > 1) continue;  // a track may begin with a letter
    return void(Grava(DORSEL_NOME_CARTAO, ini.Text(chave, prefixo)));
  }
}

}  // namespace olvar
