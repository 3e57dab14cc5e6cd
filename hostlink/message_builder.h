// Lays the rows of a message and the fields behind them out as the body that the host reads.
#pragma once

#include <stdexcept>
#include <string>

#include "hostlink/codec.h"
#include "hostlink/field_store.h"
#include "hostlink/kalvor.h"

namespace hostlink {

// A number, a code or an amount that is longer than its column. Cut, it would be another one.
struct DoesNotFit : std::length_error {
  DoesNotFit(unsigned id, unsigned occurrence);  // what() is for the operator, and names the line of the POS
};

// Throws that, std::out_of_range for a field that is not defined, std::length_error for a body that no frame takes.
std::string BuildBody(const TDescritorTransacao& message, const FieldStore& fields);
std::string Trailer(const FieldStore& fields);  // the versions of the client and of the running module

Kind KindOf(const TDescritorTransacao& message, const FieldStore& fields);  // Hold: it is journalled

}  // namespace hostlink
