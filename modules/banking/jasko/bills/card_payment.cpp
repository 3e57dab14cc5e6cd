#include "modules/banking/jasko/bills/card_payment.h"

#include "modules/templates/card_request.h"
#include "modules/templates/cheque_entry.h"

namespace jasko {

// The list has a count and the codes for credit, then the same for debit.
bool TrataRedesHabilitadasPagamento() {
  auto& redes = Modulo().h[ServicoHzinho_Redes_Credito_Debito];
  if (Trim(redes(3, 22)).empty()) return true;
  auto venda = TipoDeVenda();
  std::size_t inicio = 26;
  if (venda == kVendaDebito || venda == kVendaDebitoNoBanco || venda == kVendaDebitoFininvest)
    inicio += 3 * std::max(redes.Numero(26, 27), 0LL);  // as the host has it
  auto rede = Modulo().cartao.rede;
  if (rede.empty()) rede = Trecho(LeCampo(KALVOR_SERVICO_1), 1, 4);
  auto quantas = redes.Numero(inicio, inicio + 1);
  bool aceita = quantas <= 0;
  for (auto codigo = inicio + 2; quantas > 0 && !redes(codigo, codigo + 2).empty(); --quantas, codigo += 3)
    aceita |= PreencherZerosEsquerda(redes(codigo, codigo + 2), 4) == PreencherZerosEsquerda(rede, 4);
  if (!aceita) PresetaRecusa("Rede não permitida"_w);
  return aceita;
}

std::string CodigoEmpresaTEF() {
  if (!Modulo().cartao.estabelecimento.empty()) return Modulo().cartao.estabelecimento;
  IniFile ini("Cliente.ini");
  return ini.Text("CLIENTETRIVO", "Empresa", ini.Text("CLIENTTRIVO", "Empresa", "00000000"));
}

bool PagamentoNoModulo::Paga(Label& lbMensagem) {
  PedidoDoCartao pedido;
  credito_ = TipoDeVenda() == kVendaCredito;
  if (credito_) Grava(KALVOR_REDE_ESPECIAL, "1");  // or the host would be asked with an invented expiry date first
  if (!ConsultaBinsCB(lbMensagem, true) || !TrataRedesHabilitadasPagamento()) return false;
  if (auto& naRede = Modulo().cartao.estabelecimento; !naRede.empty()) Grava(DORSEL_CODIGO_EMPRESA, naRede);
  if (!pagamento_.Paga(pedido)) return false;
  servicoV_ = {LeCampo(KALVOR_SERVICO_V)};
  cobrado = CentavosDe(DORSEL_VALOR_TOTAL);
  return true;
}
std::string PagamentoNoModulo::Registro(long long valor) const {
  auto& venda = pagamento_.cartao;  // tells number and day where the host's record is too short for them
  auto documento = servicoV_(13, 21), dia = servicoV_(3, 6);
  if (documento.empty()) documento = venda.documento, dia = Trecho(venda.data, 3, 4) + Trecho(venda.data, 1, 2);
  Grava({{DORSEL_NUM_DOCUMENTO, documento}, {DORSEL_DATA_TRANSACAO, dia}});
  return JuntaItens(':', {credito_ ? "3" : "4", std::to_string(valor), std::to_string(Numero(venda.rede, 0)), documento,
                             dia, servicoV_(22, 36), CodigoEmpresaTEF()});
}
void PagamentoNoModulo::Conclui() {
  if (Resultado() != 0) {
    Grava(DORSEL_STATUS_TRANSACAO, Resultado());
    return pagamento_.Desfaz();
  }
  auto cupom = JuntaCupons(GravaServicoI(), pagamento_.cartao.cupom, false);
  pagamento_.Vale();
  RestauraServicoI(cupom);
}

Cupom JuntaCupons(const Cupom& banco, const Cupom& cartao, bool cancelamento) {
  Cupom junto;
  auto via = [&](auto inicio, auto fim) {
    auto& linhas = junto.linhas;
    auto doCartao = linhas.insert(linhas.end(), inicio, fim);
    linhas.insert(cancelamento ? linhas.end() : doCartao, banco.linhas.begin(), banco.linhas.end());
  };
  auto corte =
      cartao.corte ? cartao.linhas.begin() + std::min(cartao.corte, cartao.linhas.size()) : cartao.linhas.end();
  via(cartao.linhas.begin(), corte);
  junto.corte = cartao.corte ? junto.linhas.size() : cancelamento ? 0 : banco.corte;
  if (cartao.corte) via(corte, cartao.linhas.end());
  return junto;
}

}  // namespace jasko
