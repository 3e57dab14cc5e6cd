// Lays the rows of a message and the fields behind them out as the body that the host reads.
#pragma once

#include <string>

#include "hostlink/codec.h"
#include "hostlink/field_store.h"
#include "hostlink/kalvor.h"

namespace hostlink {

// Throws std::out_of_range for a field that is not defined, std::length_error for a body that no frame takes.
std::string BuildBody(const TDescritorTransacao& message, const FieldStore& fields);
std::string Trailer(const FieldStore& fields);  // the versions of the client and of the running module

Kind KindOf(const TDescritorTransacao& message, const FieldStore& fields);  // Hold: it is journalled

}  // namespace hostlink
