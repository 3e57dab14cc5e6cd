// The replies to the six queries.
#include <algorithm>

#include "modules/banking/jasko/pague_facil/pague_facil.h"

namespace jasko {

// "028", page, continuation flag, kind of table; the limits and the fee of values; then a count and the items.
bool TabelaPagueFacil::TrataServicoQ_028(PassoPagueFacil passo) {
  constexpr std::size_t kNome = 40, kCentavos = 12;
  RegistroFixo pagina{ProcuraServico(true, KALVOR_REGISTROS_Q, 'Q', "028")};
  if (pagina.Numero(7, 8) != passo) return false;
  std::size_t codigo = passo == kSegmentos ? 3 : passo == kEstados ? 2 : passo == kValores ? kCentavos : 5;
  auto linhas = passo == kValores ? pagina.Tabela(45, 2, kCentavos) : pagina.Tabela(9, 2, codigo + kNome, codigo);
  if (linhas.empty()) return false;
  for (auto& linha : linhas) itens.push_back({linha(1, codigo), linha(codigo + 1, codigo + kNome)});
  if (passo == kValores) minimo = pagina(9, 20), maximo = pagina(21, 32), tarifa = pagina(33, 44);
  return pagina.Sim(6);
}

// Back to back over all Q records: the head of a page, code, name, and a count of fields with these.
bool TabelaPagueFacil::TrataServicoQ_PagueFacil_Entrada() {
  constexpr std::size_t kCabecalho = 33, kCampo = 27;
  auto registros = RegistrosDe(KALVOR_REGISTROS_SERVICO);
  std::string texto;
  for (auto& registro : registros)
    if (registro[1] == 'Q') texto += registro.dados.substr(1);
  for (RegistroFixo resto{Trim(texto)}; !resto.dados.empty() && itens.size() < registros.size();) {
    auto quantos = resto.Numero(32, kCabecalho, -1);
    if (quantos < 0) return false;
    ItemPagueFacil entrada{resto(9, 11), resto(12, 31)};
    for (auto& c : resto.Tabela(32, 2, kCampo))
      entrada.campos.push_back({Trim(c(3, 22)), c[23], c(24, 25) == "01", int(std::max(c.Numero(26, 27), 0LL))});
    if (std::ssize(entrada.campos) < quantos) break;  // the company would get half of what it asks for
    resto.dados.erase(0, kCabecalho + kCampo * entrada.campos.size());
    itens.push_back(std::move(entrada));
  }
  return true;
}

std::string TrataServicoM_PagueFacil() {
  constexpr std::size_t kMaximo = 128;
  std::string texto;
  for (auto& linha : Separa(LeCampo(KALVOR_SERVICO_RESPOSTA).substr(0, kMaximo), "\r\n")) texto += linha + " ";
  std::ranges::replace(texto, '@', ' ');
  texto = Trim(texto);
  return texto.empty() ? "" : (texto + " ").substr(0, kMaximo);
}

}  // namespace jasko
