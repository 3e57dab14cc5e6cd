#include "modules/banking/jasko/host_records.h"

namespace jasko {

std::vector<RegistroFixo> RegistroFixo::Tabela(
    std::size_t de, std::size_t digitos, std::size_t largura, std::size_t minimo) const {
  std::vector<RegistroFixo> linhas;
  auto quantas = Numero(de, de + digitos - 1);
  for (de += digitos; std::ssize(linhas) < quantas && de + (minimo ? minimo : largura) <= dados.size() + 1;
       de += largura)
    linhas.push_back({(*this)(de, de + largura - 1)});
  return linhas;
}

// ---- records of the last reply

std::vector<RegistroFixo> RegistrosDe(unsigned servico) {
  constexpr int kSemValor = -100;
  std::vector<RegistroFixo> registros;
  for (unsigned i = 0;; ++i) {
    RegistroFixo registro;
    int lido = KalvorLeCampoMaxLen(servico, i, registro.dados);
    if (lido < 0 && lido != kSemValor) return registros;
    if (lido >= 0) registros.push_back(std::move(registro));
  }
}
RegistroFixo ServicoA() { return {LeSegredo(KALVOR_SERVICO_A_DADOS)}; }

static int TiraTipo(RegistroFixo& registro) {
  int tipo = int(registro.Numero(1, 2, -1));
  bool inteiro = tipo == ServicoHzinho_Coleta_Trilha || tipo == ServicoHzinho_Coleta_Senha ||
                 tipo == ServicoHzinho_25_InformacaoModoTransacao;
  if (!inteiro) registro.dados.erase(0, 2);
  return tipo;
}
std::vector<RegistroFixo> RegistrosH(int tipo) {
  std::vector<RegistroFixo> registros;
  for (auto& registro : RegistrosDe(KALVOR_SERVICO_H_1))
    if (TiraTipo(registro) == tipo) registros.push_back(std::move(registro));
  return registros;
}

// ---- parameters

void Parametros::NovaCarga() {
  std::erase_if(registros_,
      [](auto& r) { return r.first != ServicoHzinho_Coleta_Trilha && r.first != ServicoHzinho_Coleta_Senha; });
  registros_[ServicoHzinho_ColetaChq] = {std::string(28, '1')};  // every way to give a cheque, unless the host says
  empresasTEF.clear();
}
void Parametros::TrataCamposServicoHzinho() {
  for (auto& registro : RegistrosDe(KALVOR_SERVICO_H_1)) {
    int tipo = TiraTipo(registro);
    (tipo == ServicoHzinho_EmpresaTEF ? empresasTEF.emplace_back() : registros_[tipo]) = std::move(registro);
  }
}

static std::size_t PosicaoDaRede(TipoH tipo) {
  return tipo == ServicoHzinho_Pagamento ? 21 : tipo == ServicoHzinho_25_InformacaoModoTransacao ? 25 : 23;
}
std::string Parametros::Rede(TipoH tipo) {
  return Trim(registros_[tipo](PosicaoDaRede(tipo), PosicaoDaRede(tipo) + 2));
}
void Parametros::RecuperaRede(TipoH tipo) {
  if (!redes_.contains(tipo)) return;
  auto& dados = registros_[tipo].dados;
  auto inicio = PosicaoDaRede(tipo) - 1;
  dados.resize(std::max(dados.size(), inicio + 3), ' ');
  dados.replace(inicio, 3, PreencherBrancosDireita(redes_[tipo], 3));
}

static RegistroFixo Chave(const std::vector<RegistroFixo>& registros, const char* tipo) {  // empty without one
  constexpr std::size_t kMaiorRegistro = 116;
  for (auto& registro : registros)
    if (registro.dados.size() <= kMaiorRegistro && registro(5, 6) == tipo && !Trim(registro(17, 116)).empty())
      return registro;
  return {};
}
static void GravaServicoA(const std::vector<RegistroFixo>& registros) {
  Limpa({KALVOR_SERVICO_A_DADOS});
  for (unsigned i = 0; i < registros.size(); ++i) Grava(KALVOR_SERVICO_A_DADOS, registros[i].dados, i);
  Grava(KALVOR_QTD_SERVICO_A, registros.size());
}
void Parametros::SalvaServicoAConsParam() {
  auto registros = RegistrosDe(KALVOR_SERVICO_A_DADOS);
  for (auto tipo : {"01", "02"})  // for tracks, for PINs
    if (auto chave = Chave(registros, tipo); !chave.dados.empty() && Chave(servicoA_, tipo).dados.empty())
      servicoA_.push_back(std::move(chave));
}
bool Parametros::RecuperaServicoAConsParam() {
  if (!servicoA_.empty()) GravaServicoA(servicoA_);
  return !servicoA_.empty();
}
void Parametros::RecuperaDPCHIP() {
  if (!sDPCHIP_.empty()) AdicionaPrefixoServico5(sDPCHIP_);
}

// ---- keys

void Parametros::Converte_ServicosHzinho_Em_ServicosA() {
  auto registros = RegistrosDe(KALVOR_SERVICO_A_DADOS);
  registros.push_back({"030001001" + registros_[ServicoHzinho_Coleta_Trilha](28, 134)});
  registros.push_back({"030002001" + registros_[ServicoHzinho_Coleta_Senha](28, 134)});
  GravaServicoA(registros);
}

void Converte_ServicoA_Em_Servico3() {
  auto chave = Chave(RegistrosDe(KALVOR_SERVICO_A_DADOS), "02");
  if (chave.dados.empty()) return;
  auto tipo = chave.Numero(11, 13, 3);
  bool segunda = chave[10] == '2';
  auto codigo = tipo == 7   ? (segunda ? "07" : "03")
                : tipo == 8 ? (segunda ? "08" : "02")
                : tipo == 9 ? (segunda ? "09" : "01")
                            : "50";
  Grava(KALVOR_SERVICO_3, Secret(codigo + Trim(chave(17, 116))));
}

}  // namespace jasko
