// A grid-card reader for tests. The port says what happens: "30" stays occupied, "14" is open already, "62" holds a
// card of another kind, "1" a good one, "0" none at all.
#include <cstdio>
#include <cstdlib>

#include "pinpad/helpers/wendo/wendo.h"

static int port = 0, openings = 0, polls = 0;

int PP_OpenGrid(const char* porta) {
  port = std::atoi(porta);
  polls = 0;
  if (port == 30) return ++openings > 3 ? 0 : 30;  // free at last, for who asks often enough
  return port == 14 ? 14 : 0;
}
int PP_StartGetCardGrid() { return 0; }
int PP_GetCardGrid(char* dados) {
  if (port == 0 || ++polls < 3) return 1;
  if (port == 62) return 62;
  std::snprintf(dados, 25, "0123456789AB000000112233");
  return 0;
}
int PP_AbortGrid() { return 0; }
int PP_StartRemoveCardGrid(const char*) { return polls = 0; }
int PP_RemoveCardGrid() { return ++polls < 3; }
int PP_CloseGrid(const char*) { return 0; }
