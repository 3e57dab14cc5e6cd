/*
 * Follows the countdown of the development notice: one second passes to 4, four more end it, and
 * the box after it is answered.
 */
#include "client/notices.h"

#include "fakes/fakes.h"

using Notices = fakes::FormTest;

TEST_F(Notices, VersionsForDevelopmentSaySo) {
  auto passes = [](int ms) { return [ms] { ui::Application.Sleep(ms); }; };
  op.Sees("Tempo restante : 5 segundos").Does(passes(1000)).Sees("Tempo restante : 4 segundos").Does(passes(4000));
  op.Answers("Não utilizar em produção"_w);
  client::MostraAvisoDesenvolvimento();
}
