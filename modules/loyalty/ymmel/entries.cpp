// What the client program calls: the 21 functions, and what each needs before its form. Where nothing opens and
// nobody answers, the client refuses.
#include "helpers/operators/operators.h"
#include "modules/loyalty/ymmel/consultations.h"

namespace ymmel {
namespace {

bool LeCartaoYmmel(int titulo) {  // false: the POS has its answer
  auto dado = LeSegredo(DORSEL_CARTAO_DIGITADO);
  if (!Secret(Trim(dado)).empty()) return Grava(KALVOR_CARTAO, dado);
  Grava(KALVOR_REDE_ESPECIAL, "1");  // no card-prefix query
  Secret numero = LerCartaoTamMax(Msg(titulo), 16) == 0 ? NumeroCartao() : "";
  if (!numero.empty()) return Grava(DORSEL_CARTAO_DIGITADO, numero);
  KalvorGravaArquivo();
  return false;
}

template <Tela* tela>
void Abre() {
  tela(nullptr);
}
template <const Consulta& consulta>
void Abre() {
  consulta.Abre();
}

void VendaMilhas() {
  constexpr Tela* kCompras[] = {FrmAVista_VendaCartaoMilhas, FrmSJuros_ParcMilhas, FrmCJuros_ParcMilhas};
  auto tipo = NumeroDe(DORSEL_TIPO_CARTAO);
  if (tipo < 1 || tipo > std::ssize(kCompras)) return NegaPedido(1204);
  kCompras[tipo - 1](nullptr);
}
void MilhasOuOcorrencia() {
  auto entrada = NumeroDe(DORSEL_TIPO_ENTRADA_CLIENTE);
  if (entrada == 0) KalvorGravaArquivo();
  if (entrada == 1 && LeCartaoYmmel(511)) kMilhasCartao.Abre();
  if (entrada == 9) kOcorrencia.Abre();
  if (entrada == 10) kCancOcorrencia.Abre();
}

void GravaCliente(Secret cliente) {  // of a cheque: what was given, else the POS's card, else zeros
  if (cliente.empty()) cliente = Trim(LeSegredo(DORSEL_CARTAO_DIGITADO));
  Grava(KALVOR_CARTAO, cliente.empty() ? Secret("0000000000000000") : cliente);
}
void VendaCheque() {
  GravaCliente(RemoveFormato(LeCampo(DORSEL_CPF_CNPJ)));
  FrmVCheque_AutGen(nullptr);
}
void CancelaVendaCheque() {
  GravaCliente("");
  FrmCancVCheque_AutGen(nullptr);
}

enum Exige { kNada = 0, kTipoEntrada = 1, kOperador = 2, kCartao = 4 };  // checked in this order
struct Funcao {
  int codigo;
  void (*executa)();
  int exige = kNada;
  int titulo = 0;  // of the card's reading
};
constexpr Funcao kFuncoes[] = {
    {DORSEL_TRANSACAO_HABILITADA_PAGTO_PARCELA_CCS, Abre<FrmPagParcCCS_YmmelTrn>, kTipoEntrada},
    {DORSEL_TRANSACAO_HABILITADA_CANC_PAGTO_PARCELA_CCS, Abre<FrmPagParcCCS_CncTrn>, kTipoEntrada | kOperador},
    {DORSEL_TRANSACAO_HABILITADA_CONSULTA_VALOR_PAGTO, Abre<kValor>},
    {DORSEL_TRANSACAO_HABILITADA_CONSULTA_EXTRATO_CARTAO, Abre<kExtratoCartao>, kCartao, 517},
    {DORSEL_TRANSACAO_HABILITADA_CONSULTA_EXTRATO_CPF, Abre<kExtratoCPF>},
    {DORSEL_TRANSACAO_HABILITADA_VENDA_MILHA, VendaMilhas, kCartao, 523},
    {DORSEL_TRANSACAO_HABILITADA_VENDA_OUTROS, Abre<FrmAquis_MilhasYmmel>, kCartao, 527},
    {DORSEL_TRANSACAO_HABILITADA_ESTORNO_VENDA_MILHA, Abre<FrmEstVenda_EstVenAquis>, kOperador | kCartao, 520},
    {DORSEL_TRANSACAO_HABILITADA_ESTORNO_VENDA_OUTROS, Abre<FrmEstAquis_EstVenAquis>, kOperador | kCartao, 521},
    {DORSEL_TRANSACAO_HABILITADA_CONSULTA_MILHAS_CARTAO, MilhasOuOcorrencia},
    {DORSEL_TRANSACAO_HABILITADA_CONSULTA_MILHAS_CPF, Abre<kMilhasCPF>},
    {DORSEL_TRANSACAO_HABILITADA_MINI_EXTRATO_CARTAO, Abre<kMiniExtratoCartao>, kCartao, 513},
    {DORSEL_TRANSACAO_HABILITADA_MINI_EXTRATO_CPF, Abre<kMiniExtratoCPF>},
    {DORSEL_TRANSACAO_HABILITADA_INCLUSAO_CADASTRO, Abre<kInclusao>},
    {DORSEL_TRANSACAO_HABILITADA_ALTERACAO_CADASTRO, Abre<kAlteracao>},
    {DORSEL_TRANSACAO_HABILITADA_INFO_CADASTRAIS_CARTAO, Abre<kLivreCartao>, kCartao, 431},
    {DORSEL_TRANSACAO_HABILITADA_INFO_CADASTRAIS_CPF, Abre<kLivreCPF>},
    {DORSEL_TRANSACAO_HABILITADA_AUT_GEN_VENDA_CHQ, VendaCheque},
    {DORSEL_TRANSACAO_HABILITADA_AUT_GEN_CANC_VENDA_CHQ, CancelaVendaCheque, kOperador},
    {DORSEL_TRANSACAO_HABILITADA_COMPOSICAO_FATURA_CARTAO, Abre<kFaturaCartao>, kCartao, 1607},
    {DORSEL_TRANSACAO_HABILITADA_COMPOSICAO_FATURA_CPF, Abre<kFaturaCPF>},
};

int TransacoesHabilitadasYmmel() {  // the place of the first "1"; 0: none
  auto lugar = LeCampo(DORSEL_TRANSACOES_AUTORIZADOR).find('1');
  return lugar == std::string::npos ? 0 : int(lugar) + 1;
}

void Executa() {
  auto validade = LeSegredo(DORSEL_VALIDADE_CARTAO);
  Grava({{KALVOR_REDE_DESTINO, kYmmel}, {KALVOR_DATA_VENCIMENTO_CARTAO, validade.empty() ? Secret("0000") : validade}});
  auto* funcao = std::ranges::find(kFuncoes, TransacoesHabilitadasYmmel(), &Funcao::codigo);
  if (funcao == std::end(kFuncoes)) return;
  auto entrada = NumeroDe(DORSEL_TIPO_ENTRADA_PBM);
  if ((funcao->exige & kTipoEntrada) && entrada != kPorCodigo && entrada != kPorCPF && entrada != kPorCartao)
    return NegaPedido(823);
  if ((funcao->exige & kOperador) && !ValidarOperador(kAdministrador)) return;
  if ((funcao->exige & kCartao) && !LeCartaoYmmel(funcao->titulo)) return;
  funcao->executa();
}

}  // namespace
}  // namespace ymmel

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaGenerico(int) {
  ymmel::TYmmelMain modulo;
  ymmel::Executa();
}
MODULE_ENTRY void ExecutaVenda(int) { NegaPedido(130); }
MODULE_ENTRY void ExecutaFuncaoADM(int) { NegaPedido(130); }
MODULE_ENTRY void ExecutaConsultaCheque(int) { NegaPedido(130); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { NegaPedido(130); }
