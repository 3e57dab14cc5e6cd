// The entry and the menus: first the issuer, then what is to be done.
#include "modules/loyalty/ulvan/ulvan.h"

namespace ulvan {

class TFrmEmissor_Mnu : public TFrmMnu_Encerra {
 protected:
  explicit TFrmEmissor_Mnu(Emissor emissor) : emissor_(emissor) {}

  void Vende() {  // who leaves the choice of the distributor chooses the issuer again
    GravaRedeFuncao("10");
    ModalResult = FrmVenda(this);
  }
  void Abre(const char* subFuncao, Tela* tela) {  // who leaves one of the others ends the request
    GravaRedeFuncao(subFuncao);
    tela(nullptr);
    ModalResult = mrOk;
  }

 private:
  void GravaRedeFuncao(const char* subFuncao) {
    Grava({{KALVOR_REDE_DESTINO, PreencherZerosEsquerda(std::to_string(emissor_), 4)}, {DORSEL_OPERACAO, "91"},
        {DORSEL_SUBOPERACAO, subFuncao}});
  }
  const Emissor emissor_;
};

struct TFrmFendra_Mnu : TFrmEmissor_Mnu {
  TFrmFendra_Mnu() : TFrmEmissor_Mnu(kFendra) {}
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(1354);
    opcoes = {{Msg(1356), [this] { Vende(); }}, {Msg(1357), [this] { Abre("20", FrmFendra_Cnc); }}};
  }
};
struct TFrmUltragaz_Mnu : TFrmEmissor_Mnu {
  TFrmUltragaz_Mnu() : TFrmEmissor_Mnu(kUltragaz) {}
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(1353);
    opcoes = {{Msg(1362), [this] { Vende(); }}, {Msg(1363), [this] { Abre("20", FrmUltragaz_Cnc); }},
        {Msg(1454), [this] { Abre("22", FrmValidaCodigo_Ultragaz); }}};
  }
};

struct TFrmRede_Mnu : TFrmMnu_Encerra {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(1367);
    opcoes = {{Msg(1368), CriaExecutaForm<TFrmFendra_Mnu>}, {Msg(1369), CriaExecutaForm<TFrmUltragaz_Mnu>}};
  }
};

}  // namespace ulvan

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaGenerico(int) {
  ulvan::TUlvanMain modulo;
  modelo::CriaExecutaForm<ulvan::TFrmRede_Mnu>();
}
MODULE_ENTRY void ExecutaVenda(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaFuncaoADM(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaConsultaCheque(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { NegaPedido(231); }
