/*
 * Looks for the test's own process, in capitals and with ".exe" added, and for a name that is
 * absent.
 */
#include "client/outside_program.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "platform/base/base.h"

TEST(OutsideProgram, IsFoundWhoeverHasStartedIt) {
  auto own = std::filesystem::read_symlink("/proc/self/exe").filename().string();
  EXPECT_TRUE(client::VerificaProcessoAtivo(UpperCase(own) + ".exe"));
  EXPECT_FALSE(client::VerificaProcessoAtivo("Ausente.exe"));
}
