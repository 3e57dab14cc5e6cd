// The world in which a test starts and what it has seen at its end.
#include <filesystem>
#include <fstream>

#include "fakes/fakes.h"
#include "hostlink/field_store.h"
#include "platform/audit/audit.h"

namespace fakes {

World world;

World::World() { hostlink::fields = {}; }
bool World::Did(const std::string& step) const { return std::find(steps.begin(), steps.end(), step) != steps.end(); }
int Step(const std::string& name) {
  world.steps.push_back(name);
  auto result = world.results.find(name);
  return result == world.results.end() ? 0 : result->second;
}

FormTest::FormTest() {
  char name[] = "/tmp/form-test-XXXXXX";
  folder = mkdtemp(name);
  UseFolder(folder);
  UseClock([] { return std::chrono::local_seconds(std::chrono::local_days{std::chrono::year{2024} / 6 / 15}); });
  world = {};
}
FormTest::~FormTest() {
  UseFolder("");
  std::filesystem::remove_all(folder);
}
void FormTest::TearDown() {
  EXPECT_TRUE(op.Done()) << "steps of the script are left";
  EXPECT_EQ(Errors(), "");
}

std::string FormTest::Errors() {
  std::ifstream log(folder + "/Erros/Erros.log");
  std::string errors(std::istreambuf_iterator<char>(log), {});
  std::filesystem::remove(folder + "/Erros/Erros.log");
  return errors;
}

}  // namespace fakes

int GravaAudit(std::uint16_t, const void* dados, int tamanho) {
  world.audit.emplace_back(static_cast<const char*>(dados), std::size_t(tamanho));
  return 1;
}
bool ui::SaveScreen(const std::string&) { return fakes::Step("picture") == 0; }
