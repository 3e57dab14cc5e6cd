// The cards of the Ticket network: benefit cards, which pay as a debit card does, and fleet cards, whose chip says what
// may be bought, by whom and for which vehicle.
//
// A free function that gives false has left its refusal in the fields; its caller answers the POS.
#pragma once

#include <map>

#include "modules/fuel/ticket/tarmel_binding.h"
#include "modules/templates/templates.h"

namespace ticket {
using namespace modelo;

enum Operacao { kMenu, kCatalogo, kVenda, kSaldo, kCadastro, kConsulta, kCancelamento, kAtualizacao, kBoleto };

struct ProdutoPDV {  // as the request has it. Its fields are rewritten in a sale
  std::string id, unitario, quantidade, total, descricao, nome;
  std::string unitarioNaConsulta = {}, quantidadeNaConsulta = {};  // as the card's query has named them
};

struct TTicketMain : TModulo {
  TTicketMain() : TModulo("Ticket.bpl", "Edenred - v") {}

  std::optional<Tarmel> tarmel;
  Secret dadosCartao;  // as it was read, with its rules: the first chip step replaces them in their field
  std::vector<ProdutoPDV> produtosPDV;
  struct {
    long long unitario = 0, quantidade = 0;
  } casasDoPDV;  // as it has announced them; 0: none. A sale writes the host's in their place
};

class TFrmMod : public modelo::TFrmMod {
 protected:
  TTicketMain& modulo = Estado<TTicketMain>();
  void TrataSaldoDisponivel();
};

// The cancellation of either kind of card: no chip step, no PIN. A date that the POS gives is the host's to judge.
template <class Trn>
class TFrmCnc_Trn : public modelo::TFrmCnc_Trn<Trn> {
 public:
  TFrmCnc_Trn() {
    this->edDtTransacao.doPos = DataTransacao::kInteira;
    this->edDtTransacao.confereTravada = false;
  }
  bool ValidaCamposForm() override {
    return this->edValor.Valida(*this) && this->edDtTransacao.Valida(*this) && this->edNumDocumento.Valida(*this);
  }
  bool GravaCamposKalvor() override { return Trn::GravaCamposKalvor() && Grava(KALVOR_PROCESSA_CARTAO, "0"); }
};
inline constexpr TDescritorTransacao TrnCancelamento{
    35, CANCELAMENTO, TrnInicioCancelamento, {KALVOR_CODIGO_SEGURANCA}};  // what both begin with

Tela FrmVis_Deb, FrmDeb_Cnc;
Tela FrmVisFuelCtrl_Deb, FrmCncFuelCtrl, FrmCnsSaldoFuelCtrl, FrmAtualizacaoFuelCtrl;
Tela FrmConsultaMercadorias, FrmConsultaMercadoriasHost, FrmCadastroProdutos;

// For a step that writes what came from outside, which may be more than the fields take.
template <class Passo>
bool Gravando(Passo passo) {
  try {
    return passo();
  } catch (const std::range_error&) {
    return PresetaRecusa(1591);
  }
}

// ---- the card's rules

inline bool VerificaVersaoMapeamento(const char* versao) { return LeCampo(DORSEL_VERSAO_PROTOCOLO) == versao; }
struct Casas {
  int unitario, quantidade;
};
Casas ObtemCasasDecimais();               // the host's reply to the card's query may change them
ProdutoPDV EmDigitos(ProdutoPDV pedido);  // its numbers as whoever counts so many decimals takes them
std::string ListaProdutos();              // all of the request, for Tarmel

struct FlagsCaptura {
  std::string texto;
  static FlagsCaptura Guardadas() { return {LeCampo(KALVOR_SERVICO_I_EXT)}; }  // by VerificaTrataServico5Combustivel
  int operator[](const char* nome) const;                                      // 0 when it is missing
  std::optional<Secret> Texto(const char* nome) const;
  std::optional<Secret> TrilhaVirtual(const std::string& motorista) const;
};
// For the chosen credit line, and for none. Without flags the fields hold the refusal.
std::optional<FlagsCaptura> ObtemFlagsCaptura(const std::string& produtos = {}, const std::string& prodx = {});
std::optional<FlagsCaptura> ObtemFlagsDoCartao();

// ---- steps of the fuel road

bool VerificaTrataLinhasCredito();
bool VerificaTrataServico5Combustivel(bool bVenda);  // keeps the flags; in a sale the host's products become the POS's
bool VerificaCamposCapturadosPerguntas();
void VerificaTrataValorComDesconto();
int FrmProduto(const std::string& nomeNoPDV, const std::vector<std::string>& doHost);  // its position; -1: given up

// ---- the station

bool SolicitaDadosEstabelecimento(Label* lbMensagem);  // once a day. False: the host gave none, and none are stored
bool ImprimeBoletoManualTarmel();

}  // namespace ticket
