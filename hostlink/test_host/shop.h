// A shop for tests: a program folder with its settings, a test host, and a POS that leaves requests and takes answers.
#pragma once

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/prctl.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <string>
#include <system_error>
#include <vector>

#include "hostlink/fields.h"
#include "hostlink/kalvor.h"
#include "hostlink/settings.h"
#include "hostlink/test_host/test_host.h"
#include "platform/base/base.h"

namespace hostlink {

class Shop : public testing::Test {
 protected:
  Shop() {
    char name[] = "/tmp/shop-XXXXXX";
    folder = std::string(mkdtemp(name)) + "/";
    UseFolder(folder);
    std::filesystem::create_directory(folder + "Req");
    std::filesystem::create_directory(folder + "Resp");
    std::filesystem::create_symlink(PROGRAM_FOLDER "/Audit.so", folder + "Audit.so");
    Put("Cliente.ini",
        "[CLIENTTRIVO]\nTerminal=QZ000001\nEmpresa=00000123\nEnd_TCP=127.0.0.1\nle=Req\ngrava=Resp\nVERSAO=1.0.0.0\n");
    // Long: on a busy machine the host's thread may have to wait for its turn
    Put("Kalvor.ini", "[Host]\nTempoResposta=20\nTempoInterno=20\nPorta=" + std::to_string(host.Port()) + "\n");
  }
  ~Shop() override {
    UseFolder("");
    std::filesystem::remove_all(folder);
  }
  void SetUp() override { ASSERT_EQ(KalvorInicializa(nullptr, 1), 0); }

  void Put(const std::string& file, const std::string& text) { std::ofstream(folder + file) << text; }
  std::string Get(const std::string& file) const {
    std::ifstream in(folder + file, std::ios::binary);
    return {std::istreambuf_iterator<char>(in), {}};
  }
  bool Exists(const std::string& file) const { return std::filesystem::exists(folder + file); }

  // Starts a program, which dies with the test. Between fork and exec nothing is allocated: the host's thread may hold
  // the allocator's lock at that moment, and in the child nobody would ever release it.
  static pid_t Spawn(std::vector<std::string> command) {
    std::vector<char*> words;
    for (auto& word : command) words.push_back(word.data());
    words.push_back(nullptr);
    pid_t child = fork();
    if (child < 0) throw std::system_error(errno, std::generic_category(), command[0]);  // kill(-1) would hit everybody
    if (child > 0) return child;
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    execv(words[0], words.data());
    _exit(127);
  }

  // ---- the POS
  void Ask(const std::string& command, const std::string& lines = "") {
    Put("Req/Dorsel.001", "000-000 = " + command + "\n001-000 = 1\n" + lines + "999-999 = 0\n");
  }
  std::string Take(const std::string& file = "Resp/Dorsel.001") {  // reads and deletes; "" when there is none
    auto text = Get(file);
    std::filesystem::remove(folder + file);
    return text;
  }
  static std::string LineOf(const std::string& answer, const std::string& name) {
    auto from = answer.find(name + " = ");
    if (from == answer.npos) return "";
    from += name.size() + 3;
    return answer.substr(from, answer.find('\n', from) - from);
  }

  // ---- the module
  static void WaitForReplies(int seconds) { settings.line.replyTime = seconds; }  // one, for a host that gives none
  static void Set(unsigned id, const std::string& value, unsigned occurrence = 0) {
    KalvorGravaCampo(std::uint16_t(id), std::uint16_t(occurrence), value.data(), std::uint16_t(value.size()));
  }
  static std::string Field(unsigned id, unsigned occurrence = 0) {
    char value[8193];
    std::uint16_t size = sizeof value;
    KalvorLeCampo(std::uint16_t(id), std::uint16_t(occurrence), value, &size);
    return {value, size};
  }
  int Answer(const std::string& mode = "1") {
    Set(KALVOR_GRAVA_ARQUIVO_DORSEL, mode);
    return KalvorGravaArquivo();
  }

  TestHost host;
  std::string folder;
};

// The code of a message that may move money, with the amount
constexpr TDescritorTransacao kSale{56, MERCADORIA, {"0299", DORSEL_VALOR_TOTAL}};
constexpr TDescritorTransacao kQuery{21, CONSULTA, {"0299", DORSEL_VALOR_TOTAL}};

}  // namespace hostlink
