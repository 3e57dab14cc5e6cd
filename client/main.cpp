#include "client/startup.h"
#include "common/base/base.h"
#include "platform/forms/qt_mirror.h"

FILE_VERSION("1.0.0.0")

int main() {
  FormsWithQt qt;
  return client::Executa();
}
