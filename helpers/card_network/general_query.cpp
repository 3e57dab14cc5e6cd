// The query that finds the network of a card.
#include <algorithm>

#include "helpers/card_network/card_network.h"
#include "helpers/card_network/messages.h"
#include "helpers/card_network/query.h"
#include "pinpad/package/pinpad.h"

using namespace olvar;

namespace {

class ConsultaGeral : public Consulta {
 public:
  ConsultaGeral(ui::Label* lbMensagem, const ConsultaBins& pedido, RedeDoCartao& rede)
      : Consulta(pedido.leCartao, lbMensagem), pedido_(pedido), rede_(rede) {
    combustivelDigitado_ = "PermiteDebitoDigitado";
    noSegundoPinpad_ = pedido.redes.has_value();
    filtraProduto_ = pedido.filtraProduto || pedido.redes.has_value();
    exibeFormulario_ = pedido.exibeFormulario;
  }

 private:
  bool LeCartao() override;
  bool Pergunta() override;
  bool PerguntaCorrespondente();
  bool PerguntaComEstabelecimento();
  bool Conclui() override;
  bool PdvContinua();

  const ConsultaBins& pedido_;
  RedeDoCartao& rede_;
};

// A sale kind of its own leaves it to the card's application whether it is a credit or a debit sale.
bool ConsultaGeral::LeCartao() {
  if (venda_ != kVendaPeloChip) return Consulta::LeCartao();
  if (!Le(pedido_.titulo, pedido_.permiteDigitado)) return false;
  int tipo = 0;
  bool lido = ObtemAplicacaoSelecionadaPinpad(tipo) == 0;
  if (lido && tipo == 1) return Grava(KALVOR_TIPO_VENDA, kVendaCredito);
  if (lido && (tipo == 2 || tipo == 4)) return Grava(KALVOR_TIPO_VENDA, kVendaDebito);
  PresetaRecusaPropria(2255);
  Grava(DORSEL_STATUS_TRANSACAO, "255");
  return false;
}

bool ConsultaGeral::Pergunta() {
  bool aprovada = !pedido_.redes          ? ConsultaNormal(lbMensagem_)
                  : pedido_.filtraProduto ? PerguntaComEstabelecimento()
                                          : PerguntaCorrespondente();
  return aprovada && EscolheDoMenu();
}
bool ConsultaGeral::PerguntaCorrespondente() {
  auto trn = TrnConsultaBinsJasko;
  if (LeCampo(KALVOR_PAGAMENTO_REDE) == "1") trn.fields[0] = KALVOR_REDE_DESTINO;
  return Envia(trn, lbMensagem_);
}
// The shop has a code of its own with some networks: the card of such a one is asked about again, under that code.
bool ConsultaGeral::PerguntaComEstabelecimento() {
  if (!ConsultaNormal(lbMensagem_)) return false;
  rede_ = {LeCampo(KALVOR_REDE_DESTINO), LeCampo(DORSEL_CODIGO_EMPRESA), ""};
  auto rede = Numero(rede_.rede, -1);
  auto aceita = std::ranges::find(*pedido_.redes, rede, [](auto& r) { return Numero(r.rede, 0); });
  if (aceita == pedido_.redes->end()) return true;

  rede_.estabelecimento = aceita->estabelecimento;
  Grava(DORSEL_CODIGO_EMPRESA, aceita->estabelecimento);
  if (!ConsultaNormal(lbMensagem_)) return false;
  ProcuraRemoveServico(KALVOR_SERVICO_R, 'R', "01");  // the table versions of the other code
  return LeCampo(KALVOR_REDE_DESTINO) == rede_.rede || PresetaRecusaPropria(1447);
}

bool ConsultaGeral::Conclui() {
  constexpr std::string_view kTambemNoCancelamento[] = {"0006", "0129", "0143", "0202", "0203", "0204", "0218"};
  if (rede_.rede.empty()) rede_.rede = cartao_.Rede();
  if (std::ranges::count(kTambemNoCancelamento, rede_.rede) == 0) DispensaNoCancelamento(rede_.rede);
  return PdvContinua();
}

// The POS may decide once it knows what card it is. It must not put another one in its place.
bool ConsultaGeral::PdvContinua() {
  if (NumeroDe(DORSEL_AGUARDA_DECISAO_PDV) == 0) return true;
  auto antes = LeSegredo(KALVOR_CARTAO);
  if (!VerificaDevolveDorselEsperaRespostaPDV(lbMensagem_, DORSEL_AGUARDA_DECISAO_PDV)) return false;
  return LeSegredo(KALVOR_CARTAO) == antes || PresetaRecusaPropria(317);
}

}  // namespace

bool FazConsultaBins(ui::Label* lbMensagem, const ConsultaBins& pedido, RedeDoCartao* rede) {
  RedeDoCartao semUso;
  auto& resultado = rede ? *rede : semUso;
  resultado = {};
  return ConsultaGeral(lbMensagem, pedido, resultado).Faz();
}
