#include "hostlink/trail.h"

#include "platform/audit/audit.h"
#include "platform/base/base.h"

namespace hostlink {

static decltype(&GravaAudit) write = nullptr;

bool OpenTrail() {
  static SharedLibrary* library = nullptr;  // never unloaded: lines come until the very end of the program
  if (!library || !*library) {
    delete library;
    library = new SharedLibrary("Audit.dll");
  }
  decltype(&IniciaAudit) begin = library->Entry("IniciaAudit");
  write = library->Entry("GravaAudit");
  return begin && write && begin(PathForWriting(".\\Audit").c_str()) == 1;
}
void Audit(Trail type, std::string_view line) {
  if (write) write(std::uint16_t(type), line.data(), int(line.size()));
}

}  // namespace hostlink
