// Who may do it: code and password of an operator, checked against the file that the client's form of users keeps.
#include "helpers/operators/operators.h"

#include <set>

#include "helpers/operators/operator_record.h"
#include "pinpad/package/pinpad.h"

FILE_VERSION("1.0.0.0")

using namespace ui;

// The pinpad package asks for a supervisor, and cannot link this library.
[[maybe_unused]] static const bool hooked = [] {
  cardHooks.ValidaSupervisor = [] { return ValidarOperador(kSupervisor); };
  return true;
}();

// What the modes 1 to 11 ask for
struct Modo {
  bool usuarioCompleto, senhaCompleta;  // as long as their edits take
  bool arquivo;                         // the operator must be in the file
  bool senha;                           // and have that level and password
};
constexpr Modo kModos[] = {
    {false, false, true, false},
    {false, false, true, true},
    {true, false, false, false},
    {false, true, false, false},
    {true, true, false, false},
    {true, false, true, false},
    {false, true, true, false},
    {true, true, true, false},
    {true, false, true, true},
    {false, true, true, false},
    {true, true, true, true},
};

static std::set<std::string> digitados;  // KALVOR_HORA_ADM as it names operators who were typed here, not by the POS

namespace {
struct TFrmValOperador : TFrmBase {
  ModuleTexts textos{"Tessor.bpl", "Tessor - v"};
  Panel pnCaptura{pnCorpo}, pnBotoes{pnCorpo, Line};
  Label LblUsuario{pnCaptura, Msg(996)};
  Edit EdtOperador{pnCaptura, 12, Msg(227)};
  Label LblSenha{pnCaptura, Msg(698)};
  Edit EdtSenha{pnCaptura, 8, Msg(228)};
  Button btnConfirma{pnBotoes, Msg(553), &TFrmValOperador::btnConfirmaClick, Msg(46)};
  Button btnRetorna{pnBotoes, Msg(554), [this] { ModalResult = mrCancel; }, Msg(48)};
  NivelOperador sNivel = kAdministrador;
  Modo modo{};
  std::string conhecido;  // the operator whom the fields name

  TFrmValOperador() {
    lbTitulo.Caption = Msg(702);
    EdtSenha.Password = '*';
    auto item = LeCampo(KALVOR_HORA_ADM);
    if (Trim(item).empty()) return;
    Preenche(EdtOperador, conhecido = Trim(LeCampo(DORSEL_MATRICULA_CONFERENTE)));
    if (digitados.contains(item)) EdtOperador.Enabled = true;  // another may be asked for now
  }
  void FormShow() override {
    TFrmBase::FormShow();
    if (!conhecido.empty()) EdtSenha.SetFocus();
  }
  const ModuleTexts& Texts() override { return textos; }
  void FormClose() override { memLimpaEdit(EdtSenha); }

 private:
  void btnConfirmaClick() {
    if (!Completo(modo.usuarioCompleto, EdtOperador, 202) || !Completo(modo.senhaCompleta, EdtSenha, 203)) return;
    if (modo.arquivo && !NoArquivo()) {
      Limpa({KALVOR_SUPERVISOR, KALVOR_SENHA_OPERADOR});
      memLimpaEdit(EdtSenha);
      Caixa(Msg(816), bxError);
      if (!EdtOperador.SetFocus()) EdtSenha.SetFocus();
      return;
    }
    auto operador = EdtOperador.Text();
    Grava({{KALVOR_SUPERVISOR, operador}, {KALVOR_SENHA_OPERADOR, EdtSenha.Text()},
        {DORSEL_MATRICULA_CONFERENTE, Trim(operador)}});
    if (Trim(operador) != conhecido) {  // otherwise the item names this operator already
      TrataCampoADM();
      digitados.insert(LeCampo(KALVOR_HORA_ADM));
    }
    ModalResult = mrOk;
  }
  bool Completo(bool exigido, Edit& edit, int mensagem) {
    if (!exigido || int(edit.Text().size()) >= edit.MaxLength) return true;
    Caixa(Msg(mensagem) + " " + Formata(Msg(1514), {edit.MaxLength}), bxError);
    if (edit.Enabled) edit.Clear();
    edit.SetFocus();
    return false;
  }
  bool NoArquivo() {
    auto identificacao = Trim(EdtOperador.Text());
    for (auto& registro : LeOperadores()) {
      if (!registro.Registrado() || registro.Identificacao() != identificacao) continue;
      bool aceito = !modo.senha || (registro.Nivel[0] >= '0' + sNivel && registro.SenhaConfere(EdtSenha.Text()));
      if (aceito) Grava(KALVOR_COD_AUTORIZACAO_VENDA, identificacao);
      return aceito;
    }
    return false;
  }
};
}  // namespace

bool ValidarOperador(NivelOperador nivel) { return ValidarOperadorTipoTamUsuarioSenha(nivel, 12, 8, 2); }
bool ValidarOperadorTipoTamUsuarioSenha(NivelOperador nivel, int tamUsuario, int tamSenha, int modo) {
  bool conhecido = modo >= 1 && modo <= int(std::size(kModos));
  auto form = CreateForm<TFrmValOperador>();
  form->EdtOperador.MaxLength = tamUsuario;
  form->EdtSenha.MaxLength = tamSenha;
  form->sNivel = nivel;
  form->modo = kModos[conhecido ? modo - 1 : 1];
  bool validado = form->ShowModal() == mrOk;
  Application.ProcessMessages();
  return validado;
}
