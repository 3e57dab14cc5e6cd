#include "fakes/fakes.h"

namespace {
using namespace ui;

struct TFrmTeste : TFrmBase {
  ModuleTexts textos{"Teste.bpl", "Teste - v"};
  Panel pnCaptura{pnCorpo};
  Label lbEndereco{pnCaptura, "Endereco:"};
  Edit edEndereco{pnCaptura, 40};
  Label lbData{pnCaptura, "Embarque:"};
  MaskEdit edData{pnCaptura, DATA};
  Button btConfirma{pnCorpo, "&1 - Confirma", [this] {
                      if (edEndereco.Text().empty()) throw std::runtime_error("sem endereco");
                      ModalResult = mrOk;
                    }};
  const ModuleTexts& Texts() override { return textos; }
  void FormKeyPress(char& tecla) override { ValKeyBoard(tecla); }
};

struct BaseForm : fakes::FormTest {
  FormPtr<TFrmTeste> form = CreateForm<TFrmTeste>();
};

TEST_F(BaseForm, AHandlerThatThrowsLeavesTheFormUsable) {
  form->edData.Enabled = false;
  op.Types("\r\r");
  op.Does([&] { form->edEndereco.SetFocus(); }).Types("Rua Sete, 7\r\r");  // the key preview takes no blank away
  EXPECT_EQ(form->ShowModal(), mrOk);
  EXPECT_EQ(form->edEndereco.Text(), "Rua Sete, 7");
  EXPECT_NE(Errors().find("sem endereco"), std::string::npos);
}

TEST_F(BaseForm, TheAuditKnowsWhichFormsWereOpen) {
  form.reset();
  EXPECT_EQ(world.audit, (std::vector<std::string>{"Criou: FrmTeste", "Destruiu: FrmTeste"}));
}

TEST_F(BaseForm, SecretsAreWipedInSilence) {
  int changes = 0;
  form->edEndereco.OnChange = [&] { ++changes; };
  form->edEndereco.SetText("1234");
  form->edData.SetText("15062024");
  memLimpaEdit(*form);
  EXPECT_EQ(form->edEndereco.Text() + form->edData.Text(), "  /  /    ");
  EXPECT_EQ(changes, 1);
  form->edEndereco.SetText("5");
  EXPECT_EQ(changes, 2) << "the handler is back";
}

TEST_F(BaseForm, NoLineIsChosenForTheOperator) {
  op.Sees(Msg(2082) + " " + Msg(1075)).Types("\r\r").Answers(Msg(2082)).Types("22\r\r");
  EXPECT_EQ(FrmSelecOpcao("FORNECEDOR", {"UM", "OUTRO"}), 1);
}

TEST(KeyFilters, LetTheRightKeysPass) {
  auto passed = [](void (*filter)(char&)) {
    std::string keys;
    for (int c = 1; c < 256; ++c) {
      char key = char(c);
      filter(key);
      if (key && c != kBackspace && c != kEnter) keys += key;
      EXPECT_TRUE(key || (c != kBackspace && c != kEnter));
    }
    return keys;
  };
  EXPECT_EQ(passed([](char& key) { key = ValKeyBoard(key); }),
      ",.0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz");
  EXPECT_EQ(passed(PermiteNumerico_BS_Enter), "0123456789");
  EXPECT_EQ(passed(PermiteAlfaNumerico_BS_Enter).size(), 256 - ' ') << "with blanks and accents";
  EXPECT_EQ(passed(So<'1', '2'>), "12");
}

}  // namespace
