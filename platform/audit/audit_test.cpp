#include "platform/audit/audit.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/file.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <thread>

#include "platform/audit/audit_file.h"

namespace fs = std::filesystem;

class AuditTest : public testing::Test {
 protected:
  AuditTest() {
    char name[] = "/tmp/audit-test-XXXXXX";
    root = mkdtemp(name);
    folder = root + "/Audit";
  }
  ~AuditTest() override {
    IniciaAudit(nullptr);
    fs::remove_all(root);
  }
  static std::string Day(int daysAgo) {
    std::time_t t = std::time(nullptr);
    std::tm local{};
    localtime_r(&t, &local);
    local.tm_mday -= daysAgo;
    local.tm_hour = 12;
    std::mktime(&local);
    char text[9];
    std::strftime(text, sizeof text, "%Y%m%d", &local);
    return text;
  }
  // Everything in the folder, in the order of the days; fails on a file that cannot be walked to its end
  std::vector<audit::Record> Records() {
    std::vector<audit::Record> records;
    std::vector<fs::path> files(fs::directory_iterator(folder), {});
    std::sort(files.begin(), files.end());
    for (auto& file : files) {
      std::ifstream in(file, std::ios::binary);
      const std::string content{std::istreambuf_iterator<char>(in), {}};
      audit::Reader reader(content, file.stem());
      for (audit::Record record; reader.Next(record);) records.push_back(record);
      EXPECT_TRUE(reader.rest.empty()) << file;
    }
    return records;
  }
  std::string root, folder;
};

TEST_F(AuditTest, KeepsWhatWasWritten) {
  EXPECT_EQ(GravaAudit(0, "x", 1), 0) << "not begun yet";
  ASSERT_EQ(IniciaAudit(folder.c_str()), 1);
  EXPECT_EQ(GravaAudit(0, nullptr, 1), 0);
  EXPECT_EQ(GravaAudit(0, "x", 0), 0);
  EXPECT_EQ(GravaAudit(0, "x", -1), 0);
  EXPECT_TRUE(fs::is_empty(folder));

  const std::string text = "Entrou em CarregaModulos", longest(65526, 'a');
  EXPECT_EQ(GravaAudit(0, text.data(), int(text.size())), 1);
  EXPECT_EQ(GravaAudit('2', "\0\xFF", 2), 1);
  EXPECT_EQ(GravaAudit(300, longest.data(), int(longest.size())), 1);
  const std::string tooLong(65536 + 5, 'b');
  EXPECT_EQ(GravaAudit(0, tooLong.data(), int(tooLong.size())), 1);
  EXPECT_EQ(GravaAudit(0, "after", 5), 1);

  auto records = Records();
  ASSERT_EQ(records.size(), 5u);
  EXPECT_EQ(records[0].text, text);
  EXPECT_EQ(records[1].text, std::string("\0\xFF", 2));
  EXPECT_EQ(records[1].type, '2');
  EXPECT_EQ(records[2].text, longest);
  EXPECT_EQ(records[2].type, 0);
  EXPECT_EQ(records[3].text, tooLong.substr(0, 65526));
  EXPECT_EQ(records[4].text, "after");

  std::string raw;
  for (auto& file : fs::directory_iterator(folder)) {
    std::ifstream in(file.path(), std::ios::binary);
    raw.append(std::istreambuf_iterator<char>(in), {});
  }
  EXPECT_EQ(raw.find("CarregaModulos"), raw.npos) << "the text can be read in passing";
}

TEST_F(AuditTest, DeletesFilesOlderThanAWeek) {
  fs::create_directories(folder + "/" + Day(30) + ".dir");
  const std::pair<std::string, bool> cases[] = {
      {Day(8) + ".aud", false},
      {Day(8) + ".txt", false},
      {Day(7) + ".aud", true},
      {Day(0) + ".aud", true},
      {"2001010A.aud", true},
      {"x20010101.aud", true},
      {"20010101.au", true},
  };
  for (auto& [name, stays] : cases) std::ofstream(folder + "/" + name) << "x";
  ASSERT_EQ(IniciaAudit(folder.c_str()), 1);
  for (auto& [name, stays] : cases) EXPECT_EQ(fs::exists(folder + "/" + name), stays) << name;
}

TEST_F(AuditTest, LosesNothingWhenTheProgramIsKilled) {
  constexpr int kLines = 10'000;
  pid_t child = fork();
  if (child == 0) {
    IniciaAudit(folder.c_str());
    for (int i = 0; i < kLines; ++i) {
      auto line = "line " + std::to_string(i);
      if (GravaAudit(0, line.data(), int(line.size())) != 1) _exit(1);
    }
    raise(SIGKILL);
  }
  int status = 0;
  waitpid(child, &status, 0);
  ASSERT_TRUE(WIFSIGNALED(status));
  auto records = Records();
  ASSERT_EQ(records.size(), std::size_t(kLines));
  EXPECT_EQ(records.back().text, "line 9999");
}

TEST_F(AuditTest, WritesWhileAnotherProgramHoldsItsLockForEver) {
  IniciaAudit(folder.c_str());
  ASSERT_EQ(GravaAudit(0, "before", 6), 1);
  int other = open((folder + "/" + Day(0) + ".aud").c_str(), O_RDONLY);
  ASSERT_EQ(flock(other, LOCK_EX), 0);
  for (int i = 0; i < 1000; ++i) ASSERT_EQ(GravaAudit(0, "locked", 6), 1);  // a sale has some hundred lines
  close(other);
  EXPECT_EQ(Records().size(), 1001u);
}

TEST_F(AuditTest, ThreadsAndProcessesShareAFile) {
  auto write = [&](char c) {
    std::string line(100, c);
    for (int i = 0; i < 500; ++i) GravaAudit(0, line.data(), int(line.size()));
  };
  pid_t child = fork();
  IniciaAudit(folder.c_str());
  if (child == 0) {
    write('a');
    _exit(0);
  }
  std::thread other(write, 'b');
  write('c');
  other.join();
  waitpid(child, nullptr, 0);
  auto records = Records();
  EXPECT_EQ(records.size(), 1500u);
  for (auto& r : records) EXPECT_EQ(r.text, std::string(100, r.text[0]));
}
