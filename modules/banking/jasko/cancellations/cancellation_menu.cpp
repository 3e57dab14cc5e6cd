// How the payment that is to be cancelled was made.
#include "modules/banking/jasko/cancellations/cancellation_form.h"

namespace jasko {

namespace {
class TFrmCnc_Mnu : public TFrmMnu_Mod {
 public:
  void IniciaFormularioMenu() override {
    auto& permite = modulo.h[ServicoHzinho_Pagamento];
    auto naConta = [&](std::size_t h, std::size_t a) { return !fininvest && permite.Sim(h) && daCarga.Sim(a); };
    bool pelaRede = PagamentoPelaRede() && LeCampo(KALVOR_REDE_DESTINO) == kRede;
    lbTitulo.Caption = "CANCELAMENTO";
    opcoes = {{"Dinheiro",
                  fininvest  ? FrmDin_CFN
                  : pelaRede ? FrmDinRede_Cnc
                             : FrmDin_Cnc,
                  permite.Sim(24)},
        {"Cheque", fininvest ? FrmChq_CFN : FrmChq_Cnc, permite.Sim(25)},
        {"Crédito"_w, &TFrmCnc_Mnu::Credito, !fininvest && permite.Sim(27)},
        {"Débito"_w, &TFrmCnc_Mnu::Debito, permite.Sim(26)},
        {fininvest ? "Múltiplas Formas"_w : "", FrmCVC_MFP, daCarga[8] != '0'},
        {"Déb "_w + NomeDoBanco(), &TFrmCnc_Mnu::DebitoEmConta, naConta(28, 61)},
        {"Créd "_w + NomeDoBanco(), [this] { ComCartaoDaConta(kVendaCreditoEmConta, FrmPagtoCreditoContaCB_Cnc); },
            naConta(29, 62)}};
  }

 private:
  void ComCartao(TipoVenda tipoVenda, Tela* tela) {
    Grava(KALVOR_TIPO_VENDA, tipoVenda);
    if (ConsultaCartao(noModulo)) tela(this);
  }
  void ComCartaoDaConta(TipoVenda tipoVenda, Tela* tela) {
    if (VerificaPinpadCBNaoBranduHabilitado(modulo.h.Rede(ServicoHzinho_Pagamento)) || Encerra())
      ComCartao(tipoVenda, tela);
  }
  void Credito() {
    ComCartao(kVendaCredito, noModulo ? FrmGen_Cnc : PagamentoPelaRede() ? FrmCrdRede_Cnc : FrmCrd_Cnc);
  }
  void Debito() {
    if (fininvest) return ComCartao(kVendaDebito, noModulo ? FrmGenFin_Cnc : FrmDeb_CFN);
    ComCartao(kVendaDebito, noModulo ? FrmGen_Cnc : PagamentoPelaRede() ? FrmDebRede_Cnc : FrmDeb_Cnc);
  }
  void DebitoEmConta() {
    TrataVersaoTrvnCB();
    if (modulo.h.Rede(ServicoHzinho_Informacoes_Gerais_CB) != kRedeDoPinpadCB || !VersaoComChip())
      ComCartaoDaConta(kVendaDebito, FrmPagtoDebitoContaCB_Cnc);
    else if (LeCartaoDaContaCB(*this))
      FrmPagtoDebitoContaCB_Cnc(this);
    LargaPinpadCB();
  }

  const bool fininvest = modulo.GrupoPagto == kGrupoFininvest, noModulo = modulo.h.PagTrnGen();
  const RegistroFixo daCarga = ServicoA();
};
}  // namespace
int FrmCnc_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCnc_Mnu>(chamador); }

}  // namespace jasko
