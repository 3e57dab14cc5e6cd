#include "client/setup/users_form.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include "client/entry_form.h"
#include "client/requests.h"
#include "client/terminal.h"
#include "helpers/operators/operator_record.h"

namespace client {

// 0, or the message that says what went wrong
static int GravaRegistro(std::size_t posicao, const RegistroOperador& registro) {
  int arquivo = open(PathForWriting(kArquivoOperadores).c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0600);
  if (arquivo < 0) return 201;
  fchmod(arquivo, 0600);  // nobody else has to see the passwords
  bool gravado = pwrite(arquivo, &registro, sizeof registro, off_t(posicao * sizeof registro)) == sizeof registro &&
                 fsync(arquivo) == 0;
  return close(arquivo) == 0 && gravado ? 0 : 205;
}

static std::string Nivel(const RegistroOperador& operador) {
  constexpr int kNomes[] = {696, 700, 701};
  return Msg(kNomes[operador.Nivel[0] - '1']);
}

namespace {

class TFrmInclusao : public TFrmEntrada {
 public:
  Label lbOperador{pnCaptura, Msg(996)};
  Edit EdtOperador{pnCaptura, 12, Msg(227)};
  Label lbSenha{pnCaptura, Msg(698)};
  Edit EdtSenha{pnCaptura, 8, Msg(228)};
  Panel gbNivel{pnCaptura, Rows, Msg(699)};
  CheckBox RbOperador{gbNivel, "&" + Msg(696), {}, Msg(229)};
  CheckBox RbSupervisor{gbNivel, "&" + Msg(700), {}, Msg(229)};
  CheckBox RbAdministrador{gbNivel, "&" + Msg(701), {}, Msg(229)};

  TFrmInclusao() {
    lbTitulo.Caption = Msg(477);
    EdtSenha.Password = '*';
    RbOperador.Radio = RbSupervisor.Radio = RbAdministrador.Radio = true;
    bool primeiro = std::ranges::none_of(LeOperadores(), &RegistroOperador::Registrado);  // can do everything
    RbOperador.Enabled = RbSupervisor.Enabled = !primeiro;
    (primeiro ? RbAdministrador : RbOperador).Checked = true;
  }
  ~TFrmInclusao() override { memLimpaEdit(EdtSenha); }

  void btConfirmaClick() override {
    if (Trim(EdtOperador.Text()).empty()) return void(Recusa(202, EdtOperador, bxError));
    if (Trim(EdtSenha.Text()).empty()) return void(Recusa(203, EdtSenha, bxError));
    char nivel = RbAdministrador.Checked ? '3' : RbSupervisor.Checked ? '2' : '1';
    RegistroOperador novo(EdtOperador.Text(), EdtSenha.Text(), nivel);

    auto operadores = LeOperadores();
    if (std::ranges::count(operadores, novo.Identificacao(), &RegistroOperador::Identificacao) > 0) {
      EdtSenha.Clear();
      return void(Recusa(204, EdtOperador, bxError));
    }
    auto livre = std::ranges::find(operadores, "", &RegistroOperador::Identificacao);
    if (int erro = GravaRegistro(std::size_t(livre - operadores.begin()), novo)) return void(Caixa(Msg(erro), bxError));
    Caixa(Msg(206), bxInfo);
    ModalResult = mrOk;
  }
  void FormKeyPress(char& tecla) override {  // Enter chooses the level and goes on to the end
    auto* nivel = dynamic_cast<CheckBox*>(ActiveControl());
    if (tecla != kEnter || !nivel) return;
    tecla = kNone;
    for (auto* outro : {&RbOperador, &RbSupervisor, &RbAdministrador}) outro->Checked = outro == nivel;
    btConfirma.SetFocus();
  }
};

struct TFrmLista : TFrmEntrada {
  Label lbOperadores{pnCaptura, Coluna(Msg(696)) + Msg(697)};
  ListBox LstOperador{pnCaptura};

  TFrmLista() {
    lbTitulo.Caption = Msg(477);
    int posicao = 0;
    for (auto& operador : LeOperadores()) {
      if (operador.Registrado())
        LstOperador.Items.emplace_back(Coluna(operador.Identificacao()) + Nivel(operador), posicao);
      ++posicao;
    }
    LstOperador.ItemIndex = LstOperador.Items.empty() ? -1 : 0;
  }
  static std::string Coluna(const std::string& texto) { return PreencherBrancosDireita(texto, 20); }
};

struct TFrmVisualizacao : TFrmLista {
  TFrmVisualizacao() {
    LstOperador.Marks = btConfirma.Visible = false;
    LstOperador.Hint = Msg(48);
  }
  void FormShow() override {
    TFrmLista::FormShow();
    btRetorna.SetFocus();
  }
  void btConfirmaClick() override {}
};

struct TFrmExclusao : TFrmLista {
  TFrmExclusao() {
    LstOperador.Hint = Msg(230);
    LstOperador.OnChange = &TFrmExclusao::LstOperadorChange;
  }
  void LstOperadorChange() {  // whoever came first stays, so that somebody can always do everything
    if (!std::exchange(LstOperador.Items[0].Selected, false)) return;
    Caixa("Não é possível excluir este usuário"_w, bxError);
  }
  void btConfirmaClick() override {
    if (LstOperador.Items.empty()) return void(Caixa(Msg(207), bxInfo));
    if (Caixa(Msg(208), bxYesNo | bxQuestion) != mrYes) return;
    int excluidos = 0, erro = 0;
    for (auto& item : LstOperador.Items) {
      if (!item.Selected || erro) continue;
      erro = GravaRegistro(std::size_t(item.Value), {});
      if (!erro) ++excluidos;
    }
    if (erro) Caixa(Msg(erro), bxError);
    if (excluidos) Caixa(Formata(Msg(210), {excluidos}), bxInfo);
    if (!excluidos && !erro) return void(Recusa(209, LstOperador, bxInfo));
    ModalResult = mrOk;
  }
};

struct TFrmUsuario : TFrmMod {
  Panel PnlMenu{pnCorpo, Column};
  Button SbtIncluir{PnlMenu, "&1 - " + Msg(390), [] { CreateForm<TFrmInclusao>()->ShowModal(); }};
  Button SbtExcluir{PnlMenu, "&2 - " + Msg(391), [] { CreateForm<TFrmExclusao>()->ShowModal(); }};
  Button SbtVisualizar{PnlMenu, "&3 - " + Msg(392), [] { CreateForm<TFrmVisualizacao>()->ShowModal(); }};
  Button SbtEncerrar{PnlMenu, Msg(330), [this] { ModalResult = mrCancel; }};

  TFrmUsuario() { lbTitulo.Caption = Msg(477); }
  void FormShow() override {
    TFrmMod::FormShow();
    lbMensagem.Caption = Msg(21);
  }
};

}  // namespace

void MantemOperadores() { CreateForm<TFrmUsuario>()->ShowModal(); }
void CadastraPrimeiroOperador() {
  if (CreateForm<TFrmInclusao>()->ShowModal() != mrOk) EncerraPrograma();
}

}  // namespace client
