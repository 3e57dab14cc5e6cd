#include "platform/base/base.h"

#include <dlfcn.h>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <thread>

namespace fs = std::filesystem;

class BaseTest : public testing::Test {
 protected:
  BaseTest() {
    char name[] = "/tmp/base-test-XXXXXX";
    folder = mkdtemp(name);
    UseFolder(folder);
  }
  ~BaseTest() override {
    UseFolder("");
    fs::remove_all(folder);
  }
  void Put(const std::string& name, const std::string& text) { std::ofstream(folder + "/" + name) << text; }
  std::string Get(const std::string& name) {
    std::ifstream in(folder + "/" + name, std::ios::binary);
    return {std::istreambuf_iterator<char>(in), {}};
  }
  std::string folder;
};

TEST_F(BaseTest, FindsFilesWithEitherSlashInAnyCase) {
  fs::create_directory(folder + "/Modulos");
  Put("Modulos/Generico.bpl", "x");
  for (auto name : {"modulos\\GENERICO.BPL", ".\\Modulos\\Generico.bpl", "Modulos/../MODULOS/generico.bpl"})
    EXPECT_TRUE(fs::equivalent(FindFile(name), folder + "/Modulos/Generico.bpl")) << name;
  EXPECT_EQ(FindFile("Modulos\\Outro.bpl"), "");
  EXPECT_EQ(FindFile(""), "");
  EXPECT_EQ(PathForWriting("MODULOS\\Novo\\Arquivo.ini"), folder + "/Modulos/Novo/Arquivo.ini");
}

TEST_F(BaseTest, ReadsIniFilesAsPeopleWriteThem) {
  Put("Cliente.ini",
      "; [Trivo]\n[Trivo]\r\n Porta = 4096 \n;Porta=1\nporta=2\nTexto=\" de \"\nVazio=\nLetra=a\n[Outra]\nPorta=7");
  IniFile ini("cliente.INI");
  EXPECT_EQ(ini.Number("TRIVO", "PORTA"), 4096);
  EXPECT_EQ(ini.Text("trivo", "texto"), " de ");
  EXPECT_EQ(ini.Text("trivo", "vazio", "x"), "");
  EXPECT_TRUE(ini.Flag("trivo", "letra", true));
  EXPECT_EQ(ini.Number("Outra", "Porta"), 7);
  EXPECT_EQ(ini.Sections(), (std::vector<std::string>{"Trivo", "Outra"}));
}

TEST_F(BaseTest, SeesEveryChangeOfASettingAtOnce) {
  const IniFile before("A.ini");
  fs::file_time_type time;
  for (int i = 0; i < 100; ++i) {
    auto value = std::to_string(10 + i % 2);  // as long as the last one, in the same file and at the same time
    Put("A.ini", "[S]\nk=" + value + "\n");
    if (i == 0) time = fs::last_write_time(folder + "/A.ini");
    fs::last_write_time(folder + "/A.ini", time);
    const IniFile opened("A.ini");
    ASSERT_EQ(opened.Text("S", "k"), value);
    IniFile("A.ini").Set("S", "k", "99");
    ASSERT_EQ(IniFile("A.ini").Text("S", "k"), "99");
    ASSERT_EQ(opened.Text("S", "k"), value) << "what is open stays as it was";
  }
  EXPECT_EQ(before.Text("S", "k"), "");
}

TEST_F(BaseTest, ReadsWhatEditorsAndPowerCutsLeave) {
  Put("A.ini", "\xEF\xBB\xBF[S]\next=001" + std::string(5, '\0') + "\n" + std::string(9, '\0'));
  EXPECT_EQ(IniFile("A.ini").Text("S", "ext"), "001");
}

TEST_F(BaseTest, TwoRoutinesChangeOneIniFileTogether) {
  Put("A.ini", "; kept\n[S]\nold=1\ngone=1\n\n[T]\nx=1\n");
  chmod((folder + "/A.ini").c_str(), 0600);
  {
    IniFile first("A.ini"), second("A.ini");
    first.Set("S", "OLD", " 2");
    first.Set("S", "line", "a\nb=3");  // a value never becomes an entry of its own
    second.EraseKey("S", "gone");
    second.Set("New", "k", "v");
  }
  EXPECT_EQ(Get("A.ini"), "; kept\r\n[S]\r\nOLD=\" 2\"\r\nline=ab=3\r\n\r\n[T]\r\nx=1\r\n[New]\r\nk=v\r\n");
  struct stat s {};
  stat((folder + "/A.ini").c_str(), &s);
  EXPECT_EQ(s.st_mode & 0777, 0600u);
}

TEST_F(BaseTest, ProgramsThatSaveAtOnceLoseNothing) {
  constexpr int kPrograms = 8, kKeys = 20;
  {
    std::vector<std::jthread> programs;
    for (int program = 0; program < kPrograms; ++program)
      programs.emplace_back([program] {
        for (int key = 0; key < kKeys; ++key) {
          IniFile ini("A.ini");
          ini.Set("S" + std::to_string(program), std::to_string(key), "1");
          EXPECT_NO_THROW(ini.Save());
        }
      });
  }
  IniFile ini("A.ini");
  for (auto& section : ini.Sections()) EXPECT_EQ(ini.Keys(section).size(), kKeys) << section;
  EXPECT_EQ(ini.Sections().size(), kPrograms);
}

TEST_F(BaseTest, SavesInAFolderThatAnotherProgramHasLocked) {  // "flock FOLDER PROGRAM" does it for the whole day
  int other = open(folder.c_str(), O_RDONLY);
  ASSERT_EQ(flock(other, LOCK_EX), 0);
  IniFile("A.ini").Set("S", "k", "1");
  EXPECT_EQ(IniFile("A.ini").Text("S", "k"), "1");
  close(other);
}

TEST_F(BaseTest, AnIniFileThatCannotBeWrittenIsReported) {
  IniFile ini("missing-folder/A.ini");
  ini.Set("S", "k", "v");
  EXPECT_THROW(ini.Save(), std::system_error);

  fs::create_symlink("/proc/self/mem", folder + "/B.ini");  // it can be opened, and gives an error
  IniFile unreadable("B.ini");
  unreadable.Set("S", "k", "v");
  EXPECT_THROW(unreadable.Save(), std::runtime_error) << "all its other lines would be lost";
  EXPECT_TRUE(fs::is_symlink(folder + "/B.ini"));
}

TEST_F(BaseTest, FindsTheVersionInAFileWithoutLoadingIt) {
  fs::create_directory(folder + "/Modulos");
  std::string mark = "@(#)ver";
  Put("Modulos/M.bpl", "....." + mark + "sao=1.4.0.12 homologacao" + std::string(1, '\0') + "...");
  EXPECT_EQ(GetBuildInfo("M.bpl"), "1.4.0.12 homologacao");
  EXPECT_EQ(GetBuildInfo("Missing.dll"), "0.0.0.0 ");
  EXPECT_EQ(GetBuildInfo("/proc/self/exe"), "0.0.0.0 ");
}

// As an installation leaves it that ran out of disk
TEST_F(BaseTest, ALibraryThatIsCutOffIsNotLoaded) {
  Dl_info own;
  ASSERT_NE(dladdr(reinterpret_cast<void*>(&ProgramFolder), &own), 0);
  auto half = folder + "/Half.so";
  std::filesystem::copy_file(own.dli_fname, half);
  EXPECT_TRUE(SharedLibrary("Half.dll"));
  std::filesystem::resize_file(half, 1 << 16);
  SharedLibrary library("Half.dll");
  EXPECT_FALSE(library);
  EXPECT_NE(library.error.find("cut off"), std::string::npos) << library.error;
}

TEST_F(BaseTest, NoExceptionPassesACBorder) {
  static std::string traced;
  TraceTo([](const char* function, const char* text) { traced = std::string(function) + ": " + text; });
  EXPECT_EQ(Border("KalvorX", []() -> int { throw std::runtime_error("why"); }), -200);
  TraceTo(nullptr);
  EXPECT_EQ(traced, "KalvorX: why");
}
