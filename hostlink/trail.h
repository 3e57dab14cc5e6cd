// The library's lines in the audit trail. Field values, message bodies and keys never go there: ids, lengths, codes,
// sequence numbers and results do.
#pragma once

#include <string_view>

namespace hostlink {

enum class Trail : char { Program = '0', PosFiles = '1', Host = '2', Journals = '3', NeedsAPerson = '4' };

bool OpenTrail();  // loads the audit library and begins in the folder "Audit"; false when there is none
void Audit(Trail type, std::string_view line);  // before that it is dropped

}  // namespace hostlink
