// Lets the pinpad's library reach a pinpad on another machine: each of its calls to the port becomes a request to the
// bridge server there. One connection for the process, one thread at a time.
#pragma once

#include "pinpad/device/pernavo.h"

namespace sarvel {

enum Code { kOpen = 650, kClose = 651, kControl = 652, kSend = 653, kReceive = 654, kSend2 = 753, kReceive2 = 754 };

// Of the call-backs, beside whatever the bridge answers. After kTimeOut and a broken connection only kOpen is served.
enum Result { kTimeOut = 1, kNotHandled = 11, kNotConnected = 15, kTooLong = 16, kFailed = 31 };

}  // namespace sarvel

// Registers the two call-backs. `address` is "host" or "host:port" and is cut at the ":". 1: done. 0: the host has more
// than 15 characters, the pinpad's port more than 11, or the number behind the ":" is none.
extern "C" int IniciaSarvel(decltype(PP_ConfiguraBiblioteca)* registra, const char* port, char* address);
