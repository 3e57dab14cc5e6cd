#include "modules/templates/result_display.h"

#include "modules/templates/module_form.h"

namespace modelo {

std::string CartaoNaTela(const std::string& numero, const std::string& separador) {
  constexpr std::size_t inicio = 6, fim = 4;
  if (numero.size() <= inicio + fim) return Replicate('*', int(numero.size()));
  auto meio = Replicate('*', int(numero.size() - inicio - fim));
  return numero.substr(0, inicio) + separador + meio + separador + numero.substr(numero.size() - fim);
}

// ---- the plan of instalments, as a receipt of 38 columns

constexpr int kColunas = 38;

static std::string Decimos(const std::string& decimosDeMilesimo) {  // 12345 is 1,23
  return Dollar(std::to_string((Numero(decimosDeMilesimo, 0) + 50) / 100));
}

struct CartaoDaConsulta {
  std::string numero, validade;
  CartaoDaConsulta() {
    auto trilha = Trim(LeCampo(KALVOR_DADOS_LEITORA_1));
    if (trilha.empty()) trilha = Trim(LeCampo(KALVOR_CARTAO));
    auto igual = std::min(trilha.find('='), trilha.size());
    numero = CartaoNaTela(trilha.substr(0, igual), "-");
    auto mesAno = Trim(LeCampo(KALVOR_DATA_VENCIMENTO_CARTAO));
    if (mesAno.empty()) mesAno = Trecho(trilha, igual + 4, igual + 5) + Trecho(trilha, igual + 2, igual + 3);
    validade = Trecho(mesAno, 1, 2) + "/" + Trecho(mesAno, 3, 4);
  }
};

static std::string PrimeiraParcela(const std::string& diaMes, Date consulta) {  // the next such day
  auto ano = int(consulta.year());
  auto data = ParseDate(diaMes + std::to_string(ano));
  if (data && *data < consulta) data = ParseDate(diaMes + std::to_string(ano + 1));
  return data ? DateText(*data) : Trecho(diaMes, 1, 2) + "/" + Trecho(diaMes, 3, 4);
}

static std::vector<std::string> LinhasParcelas(const std::string& plano) {
  const std::string branco(kColunas, ' '), margem(7, ' ');
  Registro cabecalho{LeCampo(KALVOR_SERVICO_V), 2};
  auto mesDia = cabecalho(4), hora = cabecalho(6), nsu = cabecalho(9), loja = cabecalho(15), autorizacao = cabecalho(6);
  auto titulo = UpperCase(Trim(Trecho(cabecalho.dados, 62, 77)));
  auto data = Trecho(mesDia, 3, 4) + "/" + Trecho(mesDia, 1, 2) + "/" + std::to_string(int(Today().year()));
  auto consulta = ParseDate(data).value_or(Today());
  CartaoDaConsulta cartao;
  std::vector<std::string> linhas{CentralizaMensagem(titulo, kColunas), branco,
      margem + Formata(Msg(868), {cartao.numero}), margem + Formata(Msg(869), {cartao.validade}), branco,
      Formata(Msg(871), {loja}), Formata(Msg(873), {LeCampo(KALVOR_DADOS_COMPROVANTE), nsu}),
      Formata(Msg(874), {data, HoraNaTela(hora), autorizacao, "ONL-D"}), branco, Msg(876), branco};

  Registro r{plano};
  linhas.push_back(Formata(Msg(878), {Decimos(r(12))}));
  if (auto tac = r(5); Numero(tac, 0) > 0)
    linhas.push_back("           VALOR TAC:" + JustificaDireita(Dollar(tac), 17));
  r(12);
  if (auto primeira = r(4); Numero(primeira, 0) > 0)
    linhas.push_back("       1a PARCELA EM:" + JustificaDireita(PrimeiraParcela(primeira, consulta), 17));
  r(14);
  linhas.insert(linhas.end(), {branco, Msg(880)});
  for (auto n = Numero(r(2), 0); n > 0 && !r.Acabou(); --n) {
    auto parcelas = r(2), juros = r(4), valor = r(12);
    linhas.push_back(Formata(Msg(861), {"  " + parcelas, Decimos(juros), Decimos(valor)}));
  }
  linhas.insert(linhas.end(), {branco, Msg(881), Msg(882), Msg(883)});
  return linhas;
}

// ---- the other replies

static std::vector<std::string> LinhasCupom() {
  std::vector<std::string> linhas;
  for (unsigned i = 0, n = unsigned(NumeroDe(KALVOR_SERVICO_I)); i < n; ++i) linhas.push_back(LeCampo(KALVOR_CUPOM, i));
  return linhas;
}
static std::vector<std::string> LinhasRegistro(const std::string& registro) {  // its letter, then lines ended by "@"
  auto fim = registro.rfind('@');
  return fim == std::string::npos ? std::vector<std::string>{} : Separa(registro.substr(1, fim), "@");
}
static std::vector<std::string> LinhasTexto() {
  std::vector<std::string> linhas;
  for (unsigned i = 0, n = unsigned(Numero(LeCampo(KALVOR_SERVICO_M).substr(0, 4), 0)); i < n; ++i)
    for (auto& linha : Separa(LeCampo(KALVOR_SERVICO_RESPOSTA, i), "@")) linhas.push_back(linha);
  if (linhas.empty()) linhas = {LeCampo(KALVOR_SERVICO_D)};
  if (linhas[0].empty()) linhas = {Msg(226)};
  return linhas;
}

// ---- the screen

namespace {
struct TFrmImprime_Mod : TFrmMod {
  Memo MemoConsulta{pnCorpo};
  Panel pnBotoes{pnCorpo, Line};
  Button btImprime{pnBotoes, Msg(556), [this] { ModalResult = mrYes; }, Msg(49)};
  Button btRetorna{pnBotoes, Msg(554), [this] { ModalResult = mrNo; }, Msg(48)};
};
}  // namespace
bool FrmImprime_Mod(const std::string& titulo, const std::vector<std::string>& linhas, bool podeImprimir) {
  auto form = CreateForm<TFrmImprime_Mod>();
  form->lbTitulo.Caption = titulo;
  form->MemoConsulta.Lines = linhas;
  form->btImprime.Enabled = podeImprimir;
  return TModulo::atual->ImprimeCupom = form->ShowModal() == mrYes;
}
bool FrmImprime_Mod(const std::string& titulo) {
  if (!LeCampo(KALVOR_SERVICO_I).empty()) return FrmImprime_Mod(titulo, LinhasCupom(), TModulo::atual->ImprimeCupom);
  auto registro = LeCampo(KALVOR_REGISTROS_SERVICO), plano = LeCampo(KALVOR_CUPOM_CONSULTA);
  return FrmImprime_Mod(titulo,
      !registro.empty() ? LinhasRegistro(registro)
      : !plano.empty()  ? LinhasParcelas(plano)
                        : LinhasTexto(),
      false);
}

}  // namespace modelo
