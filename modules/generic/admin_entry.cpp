// What is done with a card besides selling: cancellations, and the administrative menus of each kind of card.
#include <algorithm>

#include "modules/generic/generico.h"

namespace generico {

struct TelaADM {  // a function with a code of its own
  int codigo;
  Tela* tela;
};
constexpr TelaADM kFuncoes[] = {{kFuncaoReimprime, FrmReimpressao_Trn}, {31, AtivaCartoesGiftADM}, {57, FrmCons_Adesao},
    {59, FrmWayUp_ConsultaProspeccaoPortador}, {60, FrmCancAdesao}};

struct Cartoes {
  TipoVenda tipo;
  Tela *cancela, *administra;
  bool (*podeCancelar)() = nullptr, (*podeAdministrar)() = nullptr;  // where no menu looks after that
};
constexpr Cartoes kCartoes[] = {
    {kVendaCredito, FrmCncCred_Mnu, FrmCredAdm_Mnu},
    {kVendaDebito, FrmCncDeb_Mnu, FrmDebAdm_Mnu, CancelaDebitoHabilitado},
    {kVendaPrivateLabel, FrmCncCred_Mnu, FrmCredAdm_Mnu},
    {kVendaDebitoFrota, FrmDebFuelCtrl_Cnc, FrmCnsSaldo_Deb, CancelaDebitoHabilitado, SaldoDebitoHabilitado},
    {kVendaCreditoFrota, FrmCrdFuelCtrl_Cnc, FrmCnsSaldo_Cred, CancelaCreditoHabilitado, SaldoCreditoHabilitado},
};

static void Cancela(const Cartoes& cartoes) {
  if (cartoes.podeCancelar && !cartoes.podeCancelar()) return NegaPedido(993);
  bool wayUp = cartoes.cancela == FrmCncCred_Mnu && NumeroDe(KALVOR_REDE_DESTINO) == 277;
  (wayUp ? FrmWayUp_Canc : cartoes.cancela)(nullptr);
}
static void Administra(const Cartoes& cartoes) {
  if (cartoes.podeAdministrar && !cartoes.podeAdministrar()) return NegaPedido(993);
  bool credito = cartoes.administra == FrmCredAdm_Mnu;
  if (credito && PrivateLabel()) return NegaPedido(993);
  auto rede = credito ? NumeroDe(KALVOR_REDE_DESTINO) : 0;
  (rede == 277 ? FrmWayUp_Adm : rede == 280 ? FrmKredilig_Adm : cartoes.administra)(nullptr);
}

void ExecutaADM(int codigo) {
  if (FuelControl()) TrataServico5TipoVenda();
  if (Numero(VerificaServico5String("TCARTAO:"), 0) == 9) Grava(KALVOR_TIPO_CARTAO_CREDITO, "09");
  if (auto f = std::ranges::find(kFuncoes, codigo, &TelaADM::codigo); f != std::end(kFuncoes))
    return void(f->tela(nullptr));
  auto tipo = TipoDeVenda();
  if (VerificaServico4("25") && tipo == kVendaCredito && LeCampo(DORSEL_COMANDO) == "CVCP")
    return void(FrmCancVenda_CreditoProduto(nullptr));
  if (LeCampo(KALVOR_CARTAO).size() == kTamanhoCPF) AgregaBinAoCPF();
  auto cartoes = std::ranges::find(kCartoes, tipo, &Cartoes::tipo);
  if (cartoes == std::end(kCartoes)) return NegaPedido(327);
  codigo == kFuncaoCancela ? Cancela(*cartoes) : Administra(*cartoes);
}

}  // namespace generico

MODULE_ENTRY void ExecutaFuncaoADM(int codigo) {
  generico::TGenericoMain modulo;
  generico::ExecutaADM(codigo);
}
