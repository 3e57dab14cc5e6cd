#include "modules/templates/result_display.h"

#include "modules/templates/module_form.h"

namespace modelo {

std::string CartaoNaTela(const std::string& numero, const std::string& separador) {
  constexpr std::size_t inicio = 6, fim = 4;
  if (numero.size() <= inicio + fim) return Replicate('*', int(numero.size()));
  auto meio = Replicate('*', int(numero.size() - inicio - fim));
  return numero.substr(0, inicio) + separador + meio + separador + numero.substr(numero.size() - fim);
}

// ---- the plan of instalments

static void LeCartao(PlanoParcelas& plano) {
  Secret trilha = Trim(LeSegredo(KALVOR_TRILHA_2));
  if (trilha.empty()) trilha = Trim(LeSegredo(KALVOR_CARTAO));
  auto igual = std::min(trilha.find('='), trilha.size());
  plano.cartao = CartaoNaTela(Secret(trilha.substr(0, igual)));
  auto mesAno = Trim(LeCampo(KALVOR_DATA_VENCIMENTO_CARTAO));
  if (mesAno.empty()) mesAno = Trecho(trilha, igual + 4, igual + 5) + Trecho(trilha, igual + 2, igual + 3);
  plano.validade = Trecho(mesAno, 1, 2) + "/" + Trecho(mesAno, 3, 4);
}
static void LeCabecalho(PlanoParcelas& plano) {
  Registro r{LeCampo(KALVOR_SERVICO_V), 2};
  auto mes = r(2), dia = r(2);
  plano.data = dia + "/" + mes + "/" + RightString(DataComAno(dia + mes), 4);
  plano.hora = HoraNaTela(r(6));
  plano.nsu = r(9);
  plano.loja = r(15);
  plano.autorizacao = r(6);
  r(19);
  plano.titulo = UpperCase(r(16));
  plano.nsuDaRede = r(6);
  plano.terminal = LeCampo(KALVOR_NUMERO_DO_TERMINAL);
}
static std::string PrimeiraParcela(const std::string& diaMes, Date consulta) {  // the next such day
  if (Numero(diaMes, 0) <= 0) return "";
  auto ano = int(consulta.year());
  auto data = ParseDate(diaMes + std::to_string(ano));
  if (data && *data < consulta) data = ParseDate(diaMes + std::to_string(ano + 1));
  return data ? DateText(*data) : Trecho(diaMes, 1, 2) + "/" + Trecho(diaMes, 3, 4);
}

PlanoParcelas LePlanoParcelas() {
  PlanoParcelas plano;
  LeCartao(plano);
  LeCabecalho(plano);
  Registro r{LeCampo(KALVOR_CUPOM_CONSULTA)};
  plano.valor = r(12);
  plano.tac = r(5);
  r(12);
  plano.primeiraParcela = PrimeiraParcela(r(4), ParseDate(plano.data).value_or(Today()));
  r(14);
  for (auto n = Numero(r(2), 0); n > 0 && !r.Acabou(); --n) plano.linhas.push_back({r(2), r(4), r(12)});
  return plano;
}

static std::string Decimos(const std::string& decimosDeMilesimo) {  // 12345 is 1,23
  return Dollar(std::to_string((Numero(decimosDeMilesimo, 0) + 50) / 100));
}
std::vector<std::string> LinhasParcelas(const PlanoParcelas& p) {
  constexpr int kColunas = 38;
  const std::string branco(kColunas, ' '), margem(7, ' ');
  std::vector<std::string> linhas{CentralizaMensagem(p.titulo, kColunas), branco,
      margem + Formata(Msg(868), {CartaoNaTela(p.cartao, "-")}), margem + Formata(Msg(869), {p.validade}), branco,
      Formata(Msg(871), {p.loja}), Formata(Msg(873), {p.terminal, p.nsu}),
      Formata(Msg(874), {p.data, p.hora, p.autorizacao, "ONL-D"}), branco, Msg(876), branco,
      Formata(Msg(878), {Decimos(p.valor)})};
  if (Numero(p.tac, 0) > 0) linhas.push_back("           VALOR TAC:" + JustificaDireita(Dollar(p.tac), 17));
  if (!p.primeiraParcela.empty()) linhas.push_back("       1a PARCELA EM:" + JustificaDireita(p.primeiraParcela, 17));
  linhas.insert(linhas.end(), {branco, Msg(880)});
  for (auto& l : p.linhas) linhas.push_back(Formata(Msg(861), {"  " + l.parcelas, Decimos(l.juros), Decimos(l.valor)}));
  linhas.insert(linhas.end(), {branco, Msg(881), Msg(882), Msg(883)});
  return linhas;
}

// ---- the other replies

static std::vector<std::string> LinhasRegistro(const std::string& registro) {  // its letter, then lines ended by "@"
  auto fim = registro.rfind('@');
  return fim == std::string::npos ? std::vector<std::string>{} : Separa(registro.substr(1, fim), "@");
}
static std::vector<std::string> LinhasTexto() {
  std::vector<std::string> linhas;
  for (unsigned i = 0, n = unsigned(Numero(LeCampo(KALVOR_QTD_SERVICO_M).substr(0, 4), 0)); i < n; ++i)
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
  std::string sTipoMensagem;

  void FormActivate() override {
    if (!sTipoMensagem.empty()) lbMensagem.Caption = sTipoMensagem;
  }
};
}  // namespace
bool FrmImprime_Mod(
    const std::string& titulo, const std::vector<std::string>& linhas, bool podeImprimir, const std::string& mensagem) {
  auto form = CreateForm<TFrmImprime_Mod>();
  form->lbTitulo.Caption = titulo;
  form->MemoConsulta.Lines = linhas;
  form->sTipoMensagem = mensagem;
  form->btImprime.Enabled = podeImprimir;
  return TModulo::atual->ImprimeCupom = form->ShowModal() == mrYes;
}
bool FrmImprime_Mod(const std::string& titulo, const Exibicao& exibicao) {
  bool imprime = TModulo::atual->ImprimeCupom;
  if (!LeCampo(KALVOR_QTD_SERVICO_I).empty()) return FrmImprime_Mod(titulo, LinhasDoCupom(), imprime);
  if (auto registro = LeCampo(KALVOR_REGISTROS_SERVICO); !registro.empty())
    return FrmImprime_Mod(titulo, LinhasRegistro(registro), imprime && registro[0] == exibicao.registroImprimivel);
  if (!LeCampo(KALVOR_CUPOM_CONSULTA).empty())
    return FrmImprime_Mod(titulo, exibicao.layout(LePlanoParcelas()), imprime && exibicao.imprimePlano);
  return FrmImprime_Mod(titulo, exibicao.textoDoHost ? LinhasTexto() : std::vector{Msg(226)}, false);
}

}  // namespace modelo
