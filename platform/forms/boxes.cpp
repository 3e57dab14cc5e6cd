// What the layer shows by itself: message boxes, the choice of a folder, the icon beside the clock, pictures.
#include "platform/forms/boxes.h"

#include <algorithm>
#include <filesystem>

#include "platform/forms/core.h"

namespace ui {

BoxForm::BoxForm(const std::string& text, const std::string& caption, int box)
    : box(box),
      lbText(*this, text),
      pnButtons(*this, Line),
      btYes(pnButtons, box & bxYesNo ? "&Sim" : "&OK", [this, box] { Answer(box & bxYesNo ? mrYes : mrOk); }),
      btNo(pnButtons, "&Não"_w, [this] { Answer(mrNo); }) {
  Caption = caption;
  btNo.Visible = box & bxYesNo;
}
void BoxForm::Answer(int result) {
  ModalResult = result;
  if (Core::IsModal(*this)) return;
  Hide();
  if (Core::ShownForms().empty() && Notice::OnRead) Notice::OnRead();
}
int MsgBox(const std::string& text, const std::string& caption, int box) {
  int result = BoxForm(text, caption, box).ShowModal();
  return result != mrCancel ? result : box & bxYesNo ? mrNo : mrOk;  // closed, or the program ends
}
bool GivesUp(const std::string& text, int icon) {
  struct Question : BoxForm {
    using BoxForm::BoxForm;
    void FormShow() override { btNo.SetFocus(); }
  };
  return Question(text, "Cancelar a operação?"_w, bxYesNo | icon).ShowModal() == mrYes;
}

std::function<void()> Notice::OnRead;
Notice::Notice() = default;
Notice::~Notice() { Hide(); }
void Notice::Show(const std::string& text, const std::string& caption, int icon) {
  Hide();
  box_ = std::make_unique<BoxForm>(text, caption, icon);
  box_->Show();
}
void Notice::Hide() {
  if (box_) box_->Hide();
  box_.reset();
}

// ---- the choice of a folder

namespace fs = std::filesystem;

namespace {
struct FolderForm : Form {
  fs::path folder;
  std::vector<std::string> names;  // of the folders in it, as the system has them

  Label lbTitulo{*this, "Escolha o diretório"_w};
  Panel pnCorpo{*this};
  Label lbDiretorio{pnCorpo};
  ListBox lsPastas{pnCorpo, {}, "2 - próxima / 8 - anterior / <ENTER> abre"_w};
  Panel pnNova{pnCorpo};
  Label lbNova{pnNova, "Novo diretório:"_w};
  Edit edNova{pnNova, 30, "Informe o nome e tecle <ENTER> para criar"};
  Panel pnBotoes{pnCorpo, Line};
  Button btConfirma{pnBotoes, "&1 - Confirma", [this] { ModalResult = mrOk; }};
  Button btRetorna{pnBotoes, "&9 - Retorna", [this] { ModalResult = mrCancel; }};
  Label lbMensagem{*this};

  explicit FolderForm(const std::string& start) {
    lsPastas.Marks = false;
    lsPastas.OnKeyPress = [this](char& key) {
      if (key != kEnter || !lsPastas.Chosen()) return;
      key = kNone;
      Open(lsPastas.ItemIndex == 0 ? folder.parent_path() : folder / names[lsPastas.ItemIndex]);
    };
    edNova.OnKeyPress = [this](char& key) {
      if (key != kEnter || edNova.Text().empty()) return;
      key = kNone;
      Create(edNova.Text());
    };
    std::error_code unreadable;
    fs::directory_iterator entries(start, unreadable);
    Open(unreadable ? fs::current_path() : fs::path(start));
  }

  void ShowHint(const std::string& hint) override { lbMensagem.Caption = hint; }
  void DataException(const std::exception&) override {
    MsgBox("Não foi possível abrir ou criar o diretório."_w, lbTitulo.Caption, bxError);
  }

  void Open(const fs::path& next) {
    std::vector<std::string> found{".."};
    for (auto& entry : fs::directory_iterator(next)) {
      std::error_code unreadable;
      auto name = entry.path().filename().string();
      if (entry.is_directory(unreadable) && !name.starts_with('.')) found.push_back(name);
    }
    std::sort(found.begin() + 1, found.end());
    folder = fs::canonical(next);
    names = found;
    lbDiretorio.Caption = FromUtf8(folder.string());
    lsPastas.Clear();
    for (auto& name : names) lsPastas.Items.emplace_back(FromUtf8(name));
    lsPastas.ItemIndex = 0;
  }
  void Create(const std::string& name) {
    if (name.find('/') != std::string::npos) return void(edNova.Clear());
    auto path = folder / ToUtf8(name);
    if (MsgBox("Criar o diretório "_w + name + "?", lbTitulo.Caption, bxYesNo | bxQuestion) != mrYes) return;
    fs::create_directory(path);
    edNova.Clear();
    Open(path);
  }
};
}  // namespace

std::string ChooseDirectory(const std::string& start) {
  FolderForm form(start);
  return form.ShowModal() == mrOk ? form.folder.string() : "";
}

// ---- beside the clock, and pictures

void TrayIcon::Show() {
  if (backend) backend->ShowTray(*this);
}
TrayIcon::~TrayIcon() {
  if (backend) backend->HideTray(*this);
}
bool SaveScreen(const std::string& file) { return backend && backend->Picture(file); }

}  // namespace ui
