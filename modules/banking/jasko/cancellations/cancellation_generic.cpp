// A payment whose card was charged by its own module is cancelled in both places, or in neither. The bank tells which
// sale it was, and cancels first.
#include "common/host_values.h"
#include "modules/banking/jasko/bills/card_payment.h"
#include "modules/banking/jasko/cancellations/cancellation_form.h"

namespace jasko {

constexpr auto TrnConsultaCancelamentoGenerico = kConsulta + Linhas({Dado(0)}) + kDadosBacen;
constexpr auto TrnCancelamentoGenerico = kTransacao + kContaPaga + kDadosBacen;
constexpr auto TrnCancelamentoGenericoFininvest = kTransacao + Linhas({"1"}) + kFininvestPago + kDadosBacen;

namespace {

struct VendaDoCartao {
  std::string documento, data;
  std::optional<long long> valor;  // as the bank has it: Fininvest's debit part, but only the first of several bills
};

// The reply has what the payment has told the bank, a record for each part. None leaves the refusal.
std::optional<VendaDoCartao> GravaDadosTrnCancelamentoTEF(bool credito) {
  enum { kValorDaVenda, kRedeDaVenda, kDocumento, kDia, kEmpresa = 5, kItens };
  auto recusa = [](const char* texto) { return PresetaRecusa(texto), std::nullopt; };
  auto dados = LeCampo(KALVOR_SERVICO_A_DADOS);
  if (dados.size() <= 4) return recusa("Dados inválidos"_w);
  auto partes = Separa(dados.substr(4), ";");
  std::erase(partes, "");
  bool pagouParte = Modulo().GrupoPagto == kGrupoFininvest && partes.size() > 1;  // the rest was cash, or a cheque
  for (auto& registro : partes) {
    if (!registro.starts_with(credito ? '3' : '4')) continue;
    auto itens = Separa(Trecho(registro, 3, registro.size()), ":");
    itens.resize(kItens);
    if (!MesmoNumero(itens[kRedeDaVenda], Modulo().cartao.rede)) return recusa("Rede Inválida"_w);
    if (itens[kEmpresa] != CodigoEmpresaTEF()) return recusa("Empresa não confere"_w);
    VendaDoCartao venda{itens[kDocumento],
        RemoveFormato(DataNaTela(Trecho(itens[kDia], 3, 4) + Trecho(itens[kDia], 1, 2))), Dito(itens[kValorDaVenda])};
    if (venda.documento.empty() || venda.documento.size() > 12 || venda.data.empty() || (pagouParte && !venda.valor))
      return recusa("Dados inválidos"_w);
    return venda;
  }
  return std::nullopt;
}

template <class Base>
class NosDoisLugares : public Base {
 public:
  void btRetornaClick() override {
    constexpr auto kRetire = "Retire o Cartao.";
    if (VerificaSeCartaoLidoCHIP()) {
      this->Habilita(false);
      this->Mostra(kRetire);
      RemoveCartao(kRetire);
      this->Mostra("");
    }
    Base::btRetornaClick();
  }

 private:
  void Estrada() override {
    if (!this->ValidaCamposForm() || !this->GravaCamposKalvor()) return;
    if (auto venda = CancelaNoBanco()) CancelaCartao(*venda);
    this->Encerra();
  }

  std::optional<VendaDoCartao> CancelaNoBanco() {
    KeepFields doCartao(kReplyServices);  // its module needs what the card's query has brought
    bool credito = TipoDeVenda() == kVendaCredito;
    Grava({{DORSEL_CODIGO_EMPRESA, Modulo().cartao.empresa}, {KALVOR_SUBFUNCAO, "36"}});
    if (!this->Consulta(TrnConsultaCancelamentoGenerico)) return std::nullopt;
    auto venda = GravaDadosTrnCancelamentoTEF(credito);
    Grava(KALVOR_SUBFUNCAO, this->subfuncao);
    if (!venda || this->VerificaAutorizaTransacao() != 0) return std::nullopt;
    if (long long parte = CentavosDe(DORSEL_VALOR_RECARGA); parte > 0 && parte != CentavosDe(DORSEL_VALOR_TOTAL)) {
      this->DesfazValorParcial(1590);  // the card would get back the whole bill
      Limpa({DORSEL_VALOR_RECARGA});   // in a refusal it would be a balance
      return std::nullopt;
    }
    if (Modulo().GrupoPagto == kGrupoPagamentos) GravaArquivoRestabeleceLimite();
    return venda;
  }

  void CancelaCartao(const VendaDoCartao& venda) {
    auto doBanco = GravaServicoI();
    auto texto = LeCampo(DORSEL_MENSAGEM_OPERADOR);
    this->Mostra(texto);
    KeepFields numerosDoBanco{DORSEL_CODIGO_EMPRESA, DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO, DORSEL_VALOR_TOTAL};
    long long total = CentavosDe(DORSEL_VALOR_TOTAL), pago = venda.valor.value_or(total);
    bool soUmaParte = Modulo().GrupoPagto == kGrupoFininvest && pago < total;
    if (soUmaParte) Grava(DORSEL_VALOR_TOTAL, pago);  // the card gets back no more than it has paid
    auto& cartao = Modulo().cartao;
    Grava({{DORSEL_CODIGO_EMPRESA, cartao.estabelecimento.empty() ? cartao.empresa : cartao.estabelecimento},
        {KALVOR_REDE_DESTINO, cartao.rede}, {DORSEL_NUM_DOCUMENTO, venda.documento},
        {DORSEL_DATA_TRANSACAO, venda.data}});
    PagamentoTEF modulo;
    bool cancelada = modulo.RealizaTransacaoModuloTEF(kPedidoCancela, kExecutaFuncaoADM, kFuncaoCancela);
    auto inteiro = [](const std::string& devolvido) {
      auto centavos = RemoveFormato(devolvido);
      return centavos.empty() || Numero(centavos, 0) == CentavosDe(DORSEL_VALOR_TOTAL);
    };
    // The host may name a part, or the operator on that module's screen.
    if (cancelada && !(inteiro(modulo.cartao.aprovado) && inteiro(LeCampo(DORSEL_VALOR_CANCELAMENTO)))) {
      modulo.Desfaz();  // the card has paid the whole bill, and gets back no less
      PresetaRecusa(1590);
      cancelada = false;
    }
    if (cancelada) {
      modulo.Vale(doBanco);
      RestauraServicoI(JuntaCupons(doBanco, modulo.cartao.cupom, true));
      Grava(DORSEL_MENSAGEM_OPERADOR, texto);
    } else {
      Grava(DORSEL_STATUS_TRANSACAO, Resultado());  // this refusal undoes the bank's cancellation
    }
    this->Mostra(LeCampo(DORSEL_MENSAGEM_OPERADOR));
  }
};

struct TFrmGen_Cnc : NosDoisLugares<TFrmCnc_Trn> {
  TFrmGen_Cnc() { Define("Cancelamento de Pagamento", TrnCancelamentoGenerico, "53"); }
};
struct TFrmGenFin_Cnc : NosDoisLugares<TFrmCFN_Trn> {
  TFrmGenFin_Cnc() { Define("Cancelamento de Pagamento Fininvest", TrnCancelamentoGenericoFininvest, "53"); }
};

}  // namespace

int FrmGen_Cnc(Form* chamador) { return CriaExecutaForm<TFrmGen_Cnc>(chamador); }
int FrmGenFin_Cnc(Form* chamador) { return CriaExecutaForm<TFrmGenFin_Cnc>(chamador); }

}  // namespace jasko
