// The menus of other services that two hosts define: their options, their time stamps, and the query that fetches them.
#include "common/question_steps.h"
#include "common/zarod.h"

static constexpr TDescritorTransacao ConsultaEm(TCampoDescritor rede) {
  return {240, CONSULTA, {rede, KALVOR_HORA_ADM, KALVOR_SUBFUNCAO, "", ""}};
}
constexpr MenuOutros kMenuOutrosCorvel{KALVOR_DEFINICAO_MENU_OUTROS, "TimeStamp", ConsultaEm("0125")};
constexpr MenuOutros kMenuOutrosMarlo{KALVOR_SERVICO_O, "TimeStampMarlo", ConsultaEm("0005")};

// ---- the definition: a header, the stamp, a binary count, then the options

constexpr std::size_t kMarca = 6, kTamanhoMarca = 10, kContagem = 16, kOpcoes = 18, kTamanhoOpcao = 47, kMaximo = 957;

static std::string Definicao(unsigned campo) {
  std::string definicao;
  KalvorLeCampoMaxLen(campo, 0, definicao, kMaximo);
  return definicao;
}

std::vector<OpcaoMenuOutros> MenuOutros::Opcoes() const {
  Registro r{Definicao(campo), kOpcoes};
  if (r.dados.size() < kOpcoes) return {};
  auto byte = [&](std::size_t i) { return std::size_t(static_cast<unsigned char>(r.dados[i])); };
  auto quantas = byte(kContagem) + 256 * byte(kContagem + 1);
  std::vector<OpcaoMenuOutros> opcoes;
  // The count may speak of more than came; of the last one the kind of sale may be missing.
  while (opcoes.size() < quantas && r.posicao + kTamanhoOpcao - 1 <= r.dados.size())
    opcoes.push_back({r(4), r(2), r(40), r(1)});
  return opcoes;
}

int MontaSelecionaListaProdutos(int tipo, const std::vector<OpcaoMenuOutros>& opcoes) {
  std::vector<std::string> textos;
  std::vector<int> posicoes;
  for (std::size_t i = 0; i < opcoes.size(); ++i) {
    if (tipo != (opcoes[i].tipo == "AC" ? 100 : Numero(opcoes[i].tipo, 0))) continue;
    textos.push_back(opcoes[i].nome);
    posicoes.push_back(int(i));
  }
  Questioning perguntando;
  int escolhida = textos.empty() ? -1 : FrmSelecOpcao(Msg(956), textos);
  if (escolhida < 0) perguntando.Failed();
  return escolhida < 0 ? -1 : posicoes[std::size_t(escolhida)];
}

// ---- whether it is still the host's

void MenuOutros::GravaComparaTimeStampMenuOutros(const std::string& marca) const {
  constexpr auto kSecao = "MENU_OUTROS";
  auto nova = Trim(marca.substr(0, std::min(marca.find('\0'), kTamanhoMarca)));  // as the file gives it back
  IniFile ini("Cliente.ini");
  if (nova == ini.Text(kSecao, chave)) return;
  Grava(KALVOR_MENU_OUTROS, "1");
  ini.Set(kSecao, chave, nova);
}
bool MenuOutros::TrataServicoO() const {
  auto definicao = Definicao(campo);
  GravaComparaTimeStampMenuOutros(
      definicao.empty() ? std::string(kTamanhoMarca, '0') : Trecho(definicao, kMarca + 1, kMarca + kTamanhoMarca));
  return !definicao.empty();
}
void TrataServicoWzinho() {
  auto registro = ProcuraServico(false, KALVOR_SERVICO_W_1, 'w', "\x01");
  if (!registro.empty()) kMenuOutrosCorvel.GravaComparaTimeStampMenuOutros(registro.substr(1));
}

// ---- fetching it

bool MenuOutros::GuardaServicoO() const {
  auto definicao = ProcuraServico(true, KALVOR_REGISTROS_SERVICO, 'O', "");
  return !definicao.empty() && Grava(campo, definicao);
}
bool MenuOutros::Consulta(ui::Label* lbMensagem) const {
  HelperExchange consulta(HelperExchange::kAsked);
  KeepFields antes{KALVOR_SUBFUNCAO};
  Grava(KALVOR_SUBFUNCAO, "49");
  bool aprovada = AutorizaTransacao(TrnConsultaMenuOutros, lbMensagem) == 0;
  Grava(KALVOR_MENU_OUTROS, aprovada ? "0" : "1");
  if (!aprovada) return false;
  GuardaServicoO();
  TrataServicoO();
  return true;
}
