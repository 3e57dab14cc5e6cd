// The entry, the choice of the network, and what the networks' menus share.
#include "helpers/operators/operators.h"
#include "modules/pharmacy/hobra/hobra.h"

namespace hobra {

struct TFrmRedeHobra_Mnu : TFrmMnu_Mod {
  static Opcao Rede(int texto, const char* chave, const char* codigo, Tela* menu) {
    auto abre = [=](Form* chamador) { Grava(KALVOR_REDE_DESTINO, codigo), menu(chamador); };
    return {Msg(texto), abre, IniFile("ClienteTrn.ini").Flag("RedesEspeciaisPBM", chave, false)};
  }
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(1686);
    opcoes = {Rede(1955, "Fidelize", "163", FrmHobraFidelize_Mnu), Rede(1956, "DrogaRaia", "39", FrmHobraDrogaRaia_Mnu),
        Rede(2232, "GoldenFarma", "205", FrmHobraGoldenFarma_Mnu), {},
        Rede(2422, "Farmaseg", "268", FrmHobraFarmaseg_Mnu), Rede(2483, "GlobalGestaoSaude", "272", FrmHobraGGS_Mnu)};
  }
};

TFrmOperacoes_Mnu::TFrmOperacoes_Mnu(int titulo, std::span<const Operacao> operacoes) : operacoes_(operacoes) {
  lbTitulo.Caption = Msg(titulo);
}
void TFrmOperacoes_Mnu::IniciaFormularioMenu() {
  int pedida = int(operacoes_.size());
  while (pedida > 0 && !Pedida(pedida)) --pedida;
  opcoes.clear();
  for (int numero = 1; auto& operacao : operacoes_) {
    bool habilitada = TransacoesHabilitadasFarmacia(operacao.posicao) && (pedida == 0 || pedida == numero);
    opcoes.push_back({Msg(operacao.texto), [this, numero] { Abre(numero); }, habilitada});
    ++numero;
  }
}
void TFrmOperacoes_Mnu::Abre(int numero) {
  auto& operacao = operacoes_[numero - 1];
  Grava(DORSEL_OPERACAO, numero);
  if (int recusa = operacao.confereDadosDoPos ? operacao.confereDadosDoPos() : 0) {
    Caixa(Msg(recusa), bxWarning);
    return void(Encerra(recusa));
  }
  if (!operacao.comAdministrador || ValidarOperador(kAdministrador)) operacao.tela(this);
  if (operacao.fechaMenu && ModalResult == mrNone) Encerra();
}

}  // namespace hobra

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaGenerico(int) {
  hobra::THobraMain modulo;
  modelo::CriaExecutaForm<hobra::TFrmRedeHobra_Mnu>();
}
MODULE_ENTRY void ExecutaConsultaCheque(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { NegaPedido(231); }
