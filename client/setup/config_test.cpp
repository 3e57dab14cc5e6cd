// The configuration dialog: what it refuses, what it writes, and what begins anew afterwards.
#include <filesystem>

#include "client/setup/config_dialog.h"
#include "client/startup.h"
#include "client/window_test.h"
#include "pinpad/package/pinpad.h"

using namespace client;

KalvorCode KalvorInicializa(const char*, KalvorCode) { return KalvorCode(fakes::Step("start")); }
KalvorCode KalvorReInicializa(const char* arquivo, KalvorCode) {
  IniFile cliente(arquivo);
  std::string passo = "restart";
  for (auto* chave : {"Terminal", "Empresa", "End_TCP"}) passo += " " + cliente.Text(CLIENTTRIVO, chave);
  return KalvorCode(fakes::Step(passo));
}
int ConfiguraPinPad(const std::string& porta) { return fakes::Step("port " + porta); }
int MsgPadrao() { return fakes::Step("pinpad"); }
void DestroiHandlePinpad() {}

struct Configuration : WindowTest {
  Configuration() {
    Configura("Pinpad.ini", "Nenhum", {{"Nome", "Nenhum"}});
    Configura("Pinpad.ini", "Simulado", {{"Nome", "Simulado"}});
    Configura("Cliente.ini", CLIENTTRIVO,
        {{"Terminal", "QZ000123"}, {"Empresa", "00004711"}, {"End_TCP", "127.0.0.1"}, {"le", "Req"}, {"grava", "Resp"},
            {"TipoPIN", "Simulado"}});
    Configura("Cliente.ini", "DadosPinpad", {{"Serie", "1"}});
    for (auto* diretorio : {"/Req", "/Resp"}) std::filesystem::create_directory(folder + diretorio);
  }
  static std::string Chave(const char* chave) { return IniFile("Cliente.ini").Text(CLIENTTRIVO, chave); }
  std::string Confirma() {
    return Atende(kPedidoADM, {}, [] { ConfiguraTerminal(); });
  }
};

TEST_F(Configuration, WhatCannotBeRightIsGivenBack) {
  auto& janela = Frm<TFrmConf>;
  const struct {
    const char* what;
    std::function<void()> muda;
    std::function<Control&()> campo;
    const char* texto;
  } casos[] = {
      {"a short code", [&] { janela->EdtEmpresa.SetText("0004711"); }, [&]() -> Control& { return janela->EdtEmpresa; },
          "Empresa: são 8"},
      {"no terminal", [&] { janela->EdtTerminal.SetText("000000"); }, [&]() -> Control& { return janela->EdtTerminal; },
          "Terminal: são 6"},
      {"no address", [&] { janela->EdtIp.SetText(" "); }, [&]() -> Control& { return janela->EdtIp; },
          "Endereço Trivo: falta"},
      {"a folder that is not there", [&] { janela->EdtDirGrava.SetText("Outro"); },
          [&]() -> Control& { return janela->EdtDirGrava; }, "Gravação: este"},
      {"requests among the answers", [&] { janela->EdtDirGrava.SetText("req/"); },
          [&]() -> Control& { return janela->EdtDirLeitura; }, "Leitura: não pode"},
      {"no ending", [&] { janela->EdtExtensao.SetText(""); }, [&]() -> Control& { return janela->EdtExtensao; },
          "Extensão Padrão: falta"},
  };
  for (auto& c : casos) {
    op.Does(c.muda).Clicks("Confirma").Does([&] {
      EXPECT_EQ(janela->ActiveControl(), &c.campo()) << c.what;
      EXPECT_NE(janela->lbMensagem.Caption.find(FromUtf8(c.texto)), std::string::npos) << janela->lbMensagem.Caption;
    });
    op.Clicks("Retorna");
    EXPECT_EQ(Confirma(), "") << c.what;
  }
  op.Does([&] { janela->CbPinPad.ItemIndex = -1; }).Clicks("Confirma").Answers("Escolha um modelo de PinPad.");
  op.Clicks("Retorna");
  EXPECT_EQ(Confirma(), "");
  EXPECT_EQ(IniFile("Cliente.ini").Text("DadosPinpad", "Serie"), "1") << "nothing was written";
}

TEST_F(Configuration, WhatIsConfirmedIsWrittenAndUsed) {
  op.Does([] {
    Frm<TFrmConf>->EdtTerminal.SetText("000456");
    Frm<TFrmConf>->edMsgPadrao.SetText("LOJA DO CENTRO DA CIDADE");
  });
  op.Clicks("Confirma").Answers("O ClienteTrivo deve ser reinicializado", mrYes);
  auto passos = Confirma();
  EXPECT_TRUE(passos.starts_with("port 1; restart QZ000456 00004711 127.0.0.1; pinpad")) << passos;
  EXPECT_TRUE(world.Did("answer 255 ClienteTrivo foi reinicializado."));
  EXPECT_EQ(LeCampo(10205), "1");
  EXPECT_EQ(Chave("Terminal") + Chave("Empresa") + Chave("MensagemPadrao"), "QZ00045600004711LOJA DO CENTRO D");
  EXPECT_EQ(IniFile("Cliente.ini").Text("DadosPinpad", "Serie"), "");

  op.Does([] { Frm<TFrmConf>->CbPinPad.ItemIndex = 0; });
  op.Clicks("Confirma").Answers("O ClienteTrivo deve ser reinicializado", mrNo);
  EXPECT_EQ(Confirma(), "");
  EXPECT_TRUE(world.Did("answer 255 ClienteTrivo não foi reinicializado."_w));
  EXPECT_EQ(Chave("TipoPIN"), "Nenhum");
}

TEST_F(Configuration, ABlankAroundAPastedTextIsNotSaved) {
  op.Does([] {
    Frm<TFrmConf>->EdtIp.SetText("10.0.0.2 ");
    Frm<TFrmConf>->EdtDirLeitura.SetText("Req ");
    Frm<TFrmConf>->EdtNomeArq.SetText(" Dorsel");
  });
  op.Clicks("Teste de").Answers("10.0.0.2").Clicks("Confirma");
  op.Answers("O ClienteTrivo deve ser reinicializado", mrNo);
  EXPECT_EQ(Confirma(), "restart QZ000123 00004711 10.0.0.2; restart QZ000123 00004711 127.0.0.1; port 1");
  EXPECT_EQ(Chave("End_TCP") + ";" + Chave("le") + ";" + Chave("nome"), "10.0.0.2;Req;Dorsel");
}

TEST_F(Configuration, APinpadThatDoesNotOpenKeepsTheDialogOpen) {
  world.results["port 1"] = -1;
  op.Clicks("Confirma").Does([] { EXPECT_EQ(Frm<TFrmConf>->ActiveControl(), &Frm<TFrmConf>->CbPinPad); });
  op.Clicks("Retorna");
  EXPECT_EQ(Confirma(), "port 1");
  EXPECT_FALSE(world.answered);
}

TEST_F(Configuration, TheStartHasNoPosToAnswer) {
  bClienteEmExecucao = false;
  op.Clicks("Confirma");
  MostraConfiguracao();
  EXPECT_EQ(world.steps, (std::vector<std::string>{"port 1", "start", "pinpad"}));
  EXPECT_FALSE(Application.Terminated);
  op.Clicks("Retorna");
  MostraConfiguracao();
  EXPECT_TRUE(Application.Terminated);
  Application.Terminated = false;
  bClienteEmExecucao = true;
}

TEST_F(Configuration, EnterGoesThroughThePageOfTheFolders) {
  op.Does([] {
    Frm<TFrmConf>->pgConf.ActivePage = TFrmConf::kUsuario;
    Frm<TFrmConf>->EdtDirLeitura.SetFocus();
  });
  op.Types("\r\rCaixa\r\r\r\r").Answers("O ClienteTrivo deve ser reinicializado", mrNo);
  Confirma();
  EXPECT_EQ(Chave("le") + " " + Chave("grava") + " " + Chave("nome"), "Req Resp Caixa");
}

// What stands on the screen is tried, and what is saved holds again afterwards.
TEST_F(Configuration, TriesTheLine) {
  Configura("Cliente.ini", CLIENTTRIVO, {{"PermiteAcessoMultiplosTrivos", "1"}});
  const std::string primeiro = "restart QZ000456 00004711 loja.example", segundo = "restart QZ000456 00004711 10.0.0.2",
                    gravado = "restart QZ000123 00004711 127.0.0.1";
  const struct {
    int resultados[2];
    const char *texto, *endereco;
    std::string passos;
  } casos[] = {
      {{0, 0}, "Abertura Terminal OK", "loja.example", primeiro + "; " + gravado},
      {{-404, 0}, "Abertura Terminal OK", "10.0.0.2", primeiro + "; " + segundo + "; " + gravado},
      {{-3, -404}, "Erro na Abertura de Terminal", "10.0.0.2", primeiro + "; " + segundo + "; " + gravado},
      {{-404, -3}, "Não se comunicou", "10.0.0.2", primeiro + "; " + segundo + "; " + gravado},
  };
  for (auto& c : casos) {
    world.results = {{primeiro, c.resultados[0]}, {segundo, c.resultados[1]}};
    op.Does([] {
      Frm<TFrmConf>->EdtTerminal.SetText("000456");
      Frm<TFrmConf>->EdtIp.SetText("loja.example");
      Frm<TFrmConf>->edIp2.SetText("10.0.0.2");
    });
    op.Clicks("Teste de").Sees(FromUtf8(c.texto)).Answers(c.endereco).Does([&] {
      bool aberto = std::string(c.texto).ends_with("OK");
      EXPECT_EQ(Frm<TFrmConf>->ActiveControl() == &Frm<TFrmConf>->btConfirma, aberto) << "Enter goes on when it works";
    });
    op.Clicks("Retorna");
    EXPECT_EQ(Confirma(), c.passos);
    EXPECT_EQ(Chave("Terminal") + Chave("End_TCP"), "QZ000123127.0.0.1");
    EXPECT_EQ(FindFile("Teste.ini"), "");
  }
}

TEST_F(Configuration, ChequeConsultations) {
  Configura("Cheque.ini", "SCPC", {{"opRG", "1"}, {"opABERTURA", "0"}, {"opConfigExtra", "0"}, {"opMenu", "1"}});
  Configura("Cheque.ini", "OUTRA", {{"Habilitado", "1"}});
  Configura("Cliente.ini", "OUTRA", {{"RG", "Sim"}});
  Configura("ClienteTrn.ini", "SCPC", {{"SIMPLES", "1"}, {"COMPLETA", "0"}});
  op.Does([] {
    Frm<TFrmConf>->pgConf.ActivePage = TFrmConf::kCheques;
    Frm<TFrmConf>->pgConf.SetFocus();
  });
  op.Types("\r2\r \rAB");  // the first network, switched on; then its texts
  op.Does([] {
    auto tela = ui::Operator::Screen();
    EXPECT_NE(tela.find("&Rg  (disabled)"), tela.npos);
  });
  op.Clicks("Grava Consulta").Types("22\r \r\r").Types("6").Clicks("Retorna");
  Confirma();

  IniFile cliente("Cliente.ini"), cheque("Cheque.ini"), transacoes("ClienteTrn.ini");
  std::string valores;
  for (auto& chave : cliente.Keys("SCPC")) valores += chave + "=" + cliente.Text("SCPC", chave) + ";";
  EXPECT_EQ(valores,
      "RetornaDetalhesSCPC=AB;TipoServico=;Historico=0;ConfigExtra=;DadosCliente=0;DIGITO=Sim;TELEFONE=Sim;RG=Nao;"
      "ABERTURA=Sim;EMITENTE=Sim;NASCTO=Sim;FACILIT=Nao;");
  EXPECT_EQ(cheque.Text("SCPC", "Habilitado"), "1");
  EXPECT_EQ(transacoes.Text("SCPC", "COMPLETA"), "1");
}

TEST_F(Configuration, AFolderWithAnAccentIsTypedAndShownAsOnTheDesktop) {
  std::filesystem::create_directory(folder + "/Automação");
  op.Does([] { Frm<TFrmConf>->EdtDirLeitura.SetText("Automação"_w); });
  op.Clicks("Confirma").Answers("O ClienteTrivo deve ser reinicializado", mrNo);
  Confirma();
  EXPECT_EQ(FindFile(Chave("le")), folder + "/Automação");
  op.Does([] { EXPECT_EQ(Frm<TFrmConf>->EdtDirLeitura.Text(), "Automação"_w); }).Clicks("Retorna");
  Confirma();
}
