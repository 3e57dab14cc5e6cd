// What support finds in the audit trail about the machine, the program's files and the shop's settings.
#pragma once

namespace client {

void AuditaInicio();
void AuditaConfiguracaoDoDia();  // the settings again, with the first request of each later day

}  // namespace client
