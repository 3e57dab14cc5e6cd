// The body of a reply is a list of records: type (1 byte), length (2), data. They go into the fields.
#pragma once

#include "hostlink/codec.h"
#include "hostlink/field_store.h"

namespace hostlink {

// Into fields from which ClearReply() has taken the last reply. False when the records cannot be read: nothing is
// changed then, and the reply counts as none.
bool ReadReply(const Message& reply, FieldStore& fields);

inline constexpr char kNoService[] = "Servico Indisponivel";  // what the operator reads when the host says nothing

// The reply to a terminal opening: what it sends stands at the beginning of every request from now on. False when the
// host refuses; field 1027 says why then, and is left alone otherwise.
bool ReadOpening(const Message& reply, FieldStore& fields);

}  // namespace hostlink
