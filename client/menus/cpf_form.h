// The customer's document in place of a card.
#pragma once

namespace client {

bool CapturaCPF();  // false: given up, and nothing was written

}  // namespace client
