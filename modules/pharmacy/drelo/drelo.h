// A network whose holders belong to agreements. Every call loads their table first; then the holder is identified, as
// far as the shop's counter mode wants it, and only then the operation has its screen.
#pragma once

#include "modules/pharmacy/template/operations.h"
#include "modules/templates/code_choice.h"

namespace drelo {
using namespace farmacia;

enum { kConsulta = 1, kVenda, kCancelamentoVenda, kEfetivacao, kElegibilidade = 6, kCancelamentoEfetivacao };
enum { kSemIdentificacao, kComIdentificacao, kComElegibilidade };  // counter modes
inline long long ModoBalcao() { return NumeroDe(KALVOR_MODO_BALCAO); }

enum { kTipoEntrada, kDDD, kTelefone, kRGPaciente, kNumeroPrescritor };  // texts of the messages
constexpr TCampoDescritor Texto(int qual) { return {KALVOR_TEXTO_MODULO, Vez(qual)}; }
inline constexpr TCampoDescritor TipoEntrada = Texto(kTipoEntrada);  // 1 card, 2 CPF, 3 neither
inline constexpr TLinhas TrnCabecalho{KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, ""};

// The agreement that the holder comes with: its code, then its name
inline constexpr unsigned kConvenioDoPortador = KALVOR_DATA_VENCIMENTO;

inline constexpr unsigned kQtdDependentes = DORSEL_QTD_MAX_PRODUTOS;  // of the holder

// ---- before the operation
bool Realiza_Obtem_Tabela_Convenios();                     // false: the POS has its refusal
bool TrataVerificaDadosElegibilidadeCartao(int operacao);  // answers nobody. False: the fields hold a refusal

std::vector<CodigoNome> Tabela(unsigned quantos, unsigned codigo, unsigned nome);  // out of three fields
class ListaConvenios : public ListaCodigoNome<> {                                  // writes the chosen one
 public:
  explicit ListaConvenios(Panel& painel)
      : ListaCodigoNome({DORSEL_CONVENIO_CODIGO, 1543}, painel, Msg(1540), Msg(1544)) {}
  void Preenche() override { Oferece(Tabela(DORSEL_QTD_REGISTROS, DORSEL_CONVENIO_CODIGO, DORSEL_CONVENIO_NOME)); }
  bool Grava() override;
};

// ---- the operations
Tela FrmCon_Aut, FrmVenda_ComAutorizacao, FrmCanc_Venda, FrmEfetivacaoProduto, FrmPreAutorizacao_Canc;

struct TFrmTrnCodAutoriza_Trn : TFrmTrnFarmacia {
  using TFrmTrnFarmacia::TFrmTrnFarmacia;
  Corrigivel<> edCodAutoriz{pnCaptura, CodigoDaRede(36, 0)};
};
struct TFrmTrnCodAutorizaConv_Trn : TFrmTrnCodAutoriza_Trn {  // an agreement that the holder came with is locked
  using TFrmTrnCodAutoriza_Trn::TFrmTrnCodAutoriza_Trn;
  void IniciaCamposForm() override;
  ListaConvenios cbConvenio{pnCaptura};
};

constexpr ColunaLista Enviada(unsigned campo, ColunaLista coluna) {  // read from the POS's field, written to this one
  coluna.doPos = std::exchange(coluna.campo, campo);
  return coluna;
}
void TrataServicoA();  // the number of the document
void LimpaCamposDorsel();

}  // namespace drelo
