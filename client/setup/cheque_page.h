// The page of the configuration dialog for cheque consultations: which ones the shop uses, and how. Its buttons save at
// once, whatever becomes of the dialog.
#pragma once

#include <deque>

#include "client/base_form.h"

namespace client {

struct OpcaoCheque;

class PaginaCheque : public Panel {
 public:
  explicit PaginaCheque(Pages& paginas);
  void Inicia();  // no network is chosen

 private:
  void Limpa();
  void LeRede();
  void GravaRede();
  void MostraTipos(bool sim);
  void AbreTipos();
  void LeTipo();
  void GravaTipo();
  std::string Rede() const { return Trim(CmbRedes.Text()); }

  Panel gbRede{*this, Rows, Msg(667)};
  ComboBox CmbRedes{gbRede, {}, Msg(161) + " " + Msg(1075), [this] { LeRede(); }};
  CheckBox cbHabilitada{gbRede, Msg(668), {}, Msg(162)};

  Panel gbOpcoes{*this, Rows, Msg(670)}, pnTextos{gbOpcoes, Line}, gbOpcionais{*this, Rows, Msg(676)};
  std::deque<CheckBox> caixas_;
  std::deque<Label> rotulos_;
  std::deque<Edit> textos_;
  struct Campo {
    const OpcaoCheque& opcao;
    CheckBox* caixa;  // or
    Edit* texto;
  };
  std::vector<Campo> campos_;

  Panel pnGrava{*this, Line};
  Button btGravaConsulta{pnGrava, Msg(669), [this] { GravaRede(); }, Msg(163)};

  Panel gbTipos{*this, Rows, Msg(1261)};  // takes turns with the options
  ComboBox CmbMenuTipoConsulta{gbTipos, {}, Msg(1264) + " " + Msg(1266), [this] { LeTipo(); }};
  CheckBox cbHabilitadaMenuTipoConsulta{gbTipos, Msg(1265), {}, Msg(162)};
  Button btGravaMenuTipoConsulta{gbTipos, Msg(1263), [this] { GravaTipo(); }, Msg(1262)};
};

}  // namespace client
