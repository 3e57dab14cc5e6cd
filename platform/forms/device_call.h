// Calls of a library that waits for a device or its customer by itself, such as that of a cheque scanner. Nothing can be
// drawn until it returns, so whatever the forms hold is put on the screen before.
#pragma once

#include "platform/base/base.h"

namespace ui {

void ShowNow();

template <class F>
class DeviceCall;  // a function of such a library: DeviceCall<decltype(::SAL_Scan)> SAL_Scan{library.Entry("SAL_Scan")};
template <class Result, class... Args>
class DeviceCall<Result(Args...)> {
 public:
  DeviceCall(SharedLibrary::Symbol symbol) : f_(symbol) {}
  explicit operator bool() const { return f_ != nullptr; }
  Result operator()(Args... args) const {
    ShowNow();
    return f_(args...);
  }

 private:
  Result (*f_)(Args...);
};

}  // namespace ui
