// Fetches the Telecheque network's tax table for the POS.
#include "modules/cheque/cheque/cheque.h"

namespace cheque {

constexpr TDescritorTransacao TrnObtemParametrosTaxasTeleCheque{
    240, CONSULTA, {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "0"}};

struct TFrmObtemPar_Mod : TFrmMod_Cons {
  TFrmObtemPar_Mod() : TFrmMod_Cons(TrnObtemParametrosTaxasTeleCheque, 1132, 1133) {}
  bool InicializaTransacaoConsulta() override { return Grava(KALVOR_REDE_DESTINO, kRedeTelecheque); }
  void VerificaTrataRespostaConsulta() override {
    auto registro = LeCampo(KALVOR_REGISTROS_SERVICO);
    if (registro.starts_with('3')) Grava(DORSEL_TABELA_TAXAS, Trim(Trecho(registro, 2, 1001)));
  }
};

void Realiza_Consulta_Parametros() {
  auto form = CreateForm<TFrmObtemPar_Mod>();
  bool carregou = form->Realiza_Consulta();
  auto linhas_serv_D = LeCampo(KALVOR_SERVICO_D);
  if (!linhas_serv_D.empty()) form->Caixa(linhas_serv_D);
  form->Encerra(
      carregou || !linhas_serv_D.empty() ? linhas_serv_D : Msg(1055));  // the POS expects "FF" with the table too
}

}  // namespace cheque
