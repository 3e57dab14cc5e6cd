// The window in front, whosever it is, so that the checkout gets the keyboard back after a request.
#pragma once

#include <cstdint>

extern "C" {
std::uint32_t ObtemHandle();  // 0: it is this program's own, there is none, or the desktop does not tell
void Reativa_Janela(
    std::uint32_t janela);  // brings it to the front, with the focus. 0, or a window that is gone: nothing
}
