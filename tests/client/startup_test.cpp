// From the start of the program to its end, as the machine, the operator and the POS see it.
#include "tests/client/probe_checkout.h"

struct Startup : client::ProbeCheckout {
  std::string Setting(const char* section, const char* key) { return IniFile("Cliente.ini").Text(section, key); }
  // Where each of these lines begins in the trail; they must stand there in this order
  void ExpectInOrder(const std::string& trail, std::initializer_list<std::string> lines) {
    std::size_t from = 0;
    for (auto& line : lines) {
      auto at = trail.find(line, from);
      ASSERT_NE(at, trail.npos) << line << "\n" << trail;
      from = at + 1;
    }
  }
  void Program(const std::string& name, const std::string& text) {
    Put(name, "#!/bin/sh\n" + text);
    std::filesystem::permissions(folder + name, std::filesystem::perms::owner_all);
  }
};

TEST_F(Startup, TheTrailTellsWithWhatItBegan) {
  Put("ClienteTrn.ini", "[BOTOES_HABILITADOS]\nbtCredito=1\n");
  StartAndOpen();
  Serve("INF");
  const std::string today = DateText(Today()), settings = "Arquivo ClienteTrn.ini\n[BOTOES_HABILITADOS]\nbtCredito=1\n";
  ExpectInOrder(Trail(), {"Nome micro : ", "Modulo Principal - Versao 1.0.0.0", folder + "Zarod.bpl - Versao 1.0.0.0",
                             folder + "Modulos/Generico.bpl - Versao 1.0.0.0", folder + "Kalvor.so - Versao 1.0.0.0",
                             "Arquivo Cliente.ini\n[CLIENTTRIVO]\n", settings});
  EXPECT_EQ(Setting("CLIENTTRIVO", "UltimaGravacaoInformacoesClient"), today);
  EXPECT_EQ(Setting("TODOS", "DeveRealizarAberTerm"), "");

  auto begin = Trail().size();
  Serve("INF");
  EXPECT_EQ(Trail().find(settings, begin), std::string::npos);
  Set("Cliente.ini", "CLIENTTRIVO", {{"UltimaGravacaoInformacoesClient", "01/02/2024"}});  // as if it ran since then
  Serve("INF");
  EXPECT_NE(Trail().find(settings, begin), std::string::npos);
  EXPECT_EQ(Setting("CLIENTTRIVO", "UltimaGravacaoInformacoesClient"), today);
}

TEST_F(Startup, WithoutTheHostItRunsAndOpensTheTerminalLater) {
  host.Play("1:1-2 refuse 77 TERMINAL BLOQUEADO");
  StartAndOpen("ve TERMINAL BLOQUEADO");  // nobody reads it: a till may be faster than its network
  EXPECT_TRUE(Waits([&] { return Setting("TODOS", "DeveRealizarAberTerm") == "1"; }));
  EXPECT_EQ(Outcome(Serve("ADM", "106-000 = 1\n")).substr(0, 3), "00 ");  // needs no open terminal
  EXPECT_EQ(Outcome(Serve("INF")), "255 TERMINAL BLOQUEADO");
  EXPECT_EQ(Outcome(Serve("INF")).substr(0, 3), "00 ");
  EXPECT_EQ(Setting("TODOS", "DeveRealizarAberTerm"), "");
  EXPECT_EQ(host.Received().size(), 3u);
  Ask("FIM");
  EXPECT_EQ(End(), 0);
}

TEST_F(Startup, WithoutADisplayItEndsAndSaysSo) {  // the first sale with a question would wait for ever
  auto program = folder + "ClientTrivo";
  std::filesystem::copy_file(PROGRAM_FOLDER "/ClientTrivo", program);
  process = Spawn({"/usr/bin/env", "-u", "DISPLAY", "-u", "WAYLAND_DISPLAY", "-u", "QT_QPA_PLATFORM", program});
  EXPECT_EQ(End(), 1);
  EXPECT_NE(Get("Erros/Erros.log").find("there is no display"), std::string::npos);
}

// Nobody may stand there when a till is switched on, and not every sale needs a card.
TEST_F(Startup, WithoutThePinpadsLibraryItServesAllOthers) {
  std::filesystem::remove(folder + "Quelvo.so");
  StartAndOpen();
  EXPECT_EQ(Outcome(Serve("INF")).substr(0, 3), "00 ");
}

TEST_F(Startup, WhatAFormerHostIsOwedKeepsNobodyWaiting) {
  Module("0034", "Vende.bpl");
  auto former =
      std::make_unique<hostlink::TestHost>(hostlink::TestHostOptions{.port = host.Port(), .address = "127.0.0.2"});
  Set("Cliente.ini", "CLIENTTRIVO", {{"End_TCP", "127.0.0.2"}});
  Start();
  ASSERT_TRUE(Waits([&] { return !former->Received().empty(); }));
  auto sold = LineOf(Serve("INF", "003-000 = 10,00\n"), "027-000");
  EXPECT_NE(sold, "");
  Kill();
  former.reset();
  Set("Cliente.ini", "CLIENTTRIVO", {{"End_TCP", "127.0.0.1"}});
  StartAndOpen();
  Ask("NCN", "027-000 = " + sold + "\n");
  EXPECT_NE(WaitFor("Resp/Dorsel.STS"), "");
  Kill();
  StartAndOpen("ve Vendas a concluir no endereço anterior do Trivo, que não responde: 1");
  EXPECT_EQ(Outcome(Serve("INF", "003-000 = 10,00\n")).substr(0, 3), "00 ");
  Ask("FIM");
  EXPECT_EQ(End(), 0);
}

TEST_F(Startup, OnlyOneAtATime) {
  StartAndOpen();
  auto first = process;
  Start("responde ClienteTrivo ja esta em execucao", "Segundo");
  EXPECT_EQ(End(), 0);
  process = first;
  EXPECT_EQ(Outcome(Serve("INF")).substr(0, 3), "00 ");
  EXPECT_EQ(host.Received().size(), 1u);
}

TEST_F(Startup, WhatCannotWorkEnds) {
  std::filesystem::remove(folder + "Campos.def");
  Start("responde Campos.def falta ou está danificado");  // below "-1001 - Falha na carga das bibliotecas."
  EXPECT_EQ(End(), 0);
  EXPECT_TRUE(host.Received().empty());
  EXPECT_NE(Get("Erros/Erros.log").find("Campos.def"), std::string::npos);
}
TEST_F(Startup, HalfOfTheTextsIsNone) {  // an operator would be asked without a word
  auto file = folder + "Mensagens.tsv";
  std::filesystem::remove(file);
  std::filesystem::copy_file(PROGRAM_FOLDER "/Mensagens.tsv", file);
  std::filesystem::resize_file(file, std::filesystem::file_size(file) / 2);
  Start("responde Mensagens.tsv falta ou está danificado");
  EXPECT_EQ(End(), 1);
}

TEST_F(Startup, TheDelayCanBeCutShort) {
  Set("ClienteTrn.ini", "Inicializacao", {{"TempoEspera", "1000"}});
  StartAndOpen("ve Tempo restante : 600 segundos\nve 599 segundos\nclica &1 - Inicializa");
  Ask("FIM");
  EXPECT_EQ(End(), 0);
}
TEST_F(Startup, TheDelayCanBeGivenUp) {
  Set("ClienteTrn.ini", "Inicializacao", {{"TempoEspera", "3"}});
  Start("ve Tempo restante : 3 segundos\nclica &9 - Cancela");
  EXPECT_EQ(End(), 0);
  EXPECT_TRUE(Exists("Resp/Dorsel.fim"));
  EXPECT_TRUE(host.Received().empty());
}

TEST_F(Startup, OtherProgramsAtItsSide) {
  Set("Cliente.ini", "CLIENTTRIVO", {{"Duravin", "Sim"}, {"TecladoVirtualHabilitado", "1"}});
  Program("vk.exe", "trap 'echo closed >> vk.log; exit' TERM\necho \"$@\" >> vk.log\nwhile :; do sleep 0.05; done\n");
  std::filesystem::current_path(folder);
  StartAndOpen("responde Falha ao carregar Duravin.exe");
  Serve("INF");
  EXPECT_TRUE(Waits([&] { return Get("vk.log") == "0 vk.ini\nclosed\n"; })) << Get("vk.log");
}

struct Update : Startup {  // one is ready, and the updater's program runs
  Update() {
    std::filesystem::create_symlink(UPDATER, folder + "Brinamo.so");
    std::filesystem::copy_file("/bin/sleep", folder + "Colvesa.exe");
    updater = Spawn({folder + "Colvesa.exe", "60"});
  }
  ~Update() override {
    kill(updater, SIGKILL);
    waitpid(updater, nullptr, 0);
  }
  pid_t updater;
};
TEST_F(Update, IsOfferedBeforeARequest) {
  StartAndOpen("nao atualização do Client Trivo\nsim atualização do Client Trivo");
  EXPECT_EQ(Outcome(Serve("INF")).substr(0, 3), "00 ");
  EXPECT_TRUE(Outcome(Serve("INF")).starts_with("255 Atualizando Client Trivo."));
  EXPECT_EQ(End(), 0);
}
TEST_F(Update, ComesByItselfWhereTheShopWantsThat) {
  Set("ClienteTrn.ini", "CONFIGURACOES", {{"AtualizacaoAutomatica", "1"}});
  StartAndOpen();
  EXPECT_EQ(End(), 0);
}
