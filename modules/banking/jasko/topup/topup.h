// A telephone's top-up, sold by the bank: provider, telephone, branch, value, means of payment. Each screen opens the
// next one; the sale is one message 241.
#pragma once

#include "modules/banking/jasko/forms.h"
#include "modules/templates/topup_values.h"

namespace jasko {

struct Filial {
  std::string codigo, nome, uf, operadora;
};
struct TRespostaConsultaValores {  // the reply of fixed columns. Amounts are cents
  std::vector<ValorRecarga> valores;
  std::string minimo, maximo, tarifa;
  bool TemValorVariavel() const { return Numero(minimo, 0) != 0 || Numero(maximo, 0) != 0; }
};

struct Recarga {  // what the screens have found out so far. It begins anew with each provider
  std::vector<Filial> filiais;
  TRespostaConsultaValores resposta;
  TConsultaValores publisher;  // in place of `resposta`, when the host has announced that layout
  ValorRecarga escolhido;
};
Recarga& RecargaAtual();
void VoltaACarga();  // to the parameters of the load: a branch's values come with its own flags and keys
inline bool ComPublisher() { return !LeCampo(KALVOR_VERSAO_VALORES_RECARGA).empty(); }

inline constexpr auto kCabecalhoRecarga = Linhas({DORSEL_CODIGO_AUTORIZADOR, KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO});

// ---- lines of the summaries

inline constexpr auto kSolicitacao = "Solicitação de Carga de Celular Pré-Pago"_w;
std::string LinhaDoCelular();  // "" until there is one

// ---- screens

class TFrmCapIvro_Mod : public EsperaOperador<TFrmConfirma> {
 public:
  Memo MemoResumoCartao{pnCaptura};
  void IniciaCamposForm() override;

 protected:
  Recarga& recarga = RecargaAtual();
  void Resume();

  // The form's step after its checks. When the operator comes back from it, the fields are as before: nothing of a
  // choice that was given up is shown or sent with the next.
  virtual void Segue() = 0;
  void Estrada() override;

  bool ConfirmaTelefonePinpad(const std::string& valor);       // a customer's "no" leaves the form open
  bool VerificaTrataTarifaRecarga(const std::string& tarifa);  // here it ends the sale
};

Tela FrmConsFiliaisBrandu, FrmConsFiliaisHSBC, FrmConsFiliaisGXS;
Tela Frm_SelCategoriaJasko, FrmSelValNew_Cap, FrmSelVlr_Rec;
Tela FrmFPagIvro_Mnu;

}  // namespace jasko
