// On an X11 desktop. Others do not let a program see or choose the window in front: there nothing happens.
#include "platform/focus/moltra.h"

#include <unistd.h>
#include <xcb/xcb.h>

#include <cstdlib>
#include <cstring>
#include <memory>

#include "platform/base/base.h"

FILE_VERSION("1.0.0.0")

namespace {

template <class T>
using Reply = std::unique_ptr<T, decltype(&std::free)>;
template <class T>
Reply<T> Own(T* reply) {
  return {reply, std::free};
}

class Desktop {
 public:
  ~Desktop() {
    if (connection_) xcb_disconnect(connection_);
  }
  explicit operator bool() const { return connection_ && !xcb_connection_has_error(connection_); }

  xcb_window_t InFront() {
    auto asked = xcb_get_property(connection_, 0, Root(), Atom("_NET_ACTIVE_WINDOW"), XCB_ATOM_WINDOW, 0, 1);
    auto active = Own(xcb_get_property_reply(connection_, asked, nullptr));
    managed_ = active && active->type == XCB_ATOM_WINDOW && xcb_get_property_value_length(active.get()) == 4;
    if (managed_) return *static_cast<xcb_window_t*>(xcb_get_property_value(active.get()));
    return Focused();
  }
  bool IsOwn(xcb_window_t window) {
    auto asked = xcb_get_property(connection_, 0, window, Atom("_NET_WM_PID"), XCB_ATOM_CARDINAL, 0, 1);
    auto process = Own(xcb_get_property_reply(connection_, asked, nullptr));
    return process && xcb_get_property_value_length(process.get()) == 4 &&
           *static_cast<std::uint32_t*>(xcb_get_property_value(process.get())) == std::uint32_t(getpid());
  }
  void BringForward(xcb_window_t window) {
    InFront();
    if (managed_) {
      xcb_client_message_event_t wish{};
      wish.response_type = XCB_CLIENT_MESSAGE;
      wish.format = 32;
      wish.window = window;
      wish.type = Atom("_NET_ACTIVE_WINDOW");
      wish.data.data32[0] = 2;  // as a taskbar does it: other programs' wishes are often ignored
      char event[32] = {};
      std::memcpy(event, &wish, sizeof wish);
      xcb_send_event(
          connection_, 0, Root(), XCB_EVENT_MASK_SUBSTRUCTURE_NOTIFY | XCB_EVENT_MASK_SUBSTRUCTURE_REDIRECT, event);
    } else {
      const std::uint32_t above = XCB_STACK_MODE_ABOVE;
      xcb_configure_window(connection_, window, XCB_CONFIG_WINDOW_STACK_MODE, &above);
      xcb_set_input_focus(connection_, XCB_INPUT_FOCUS_PARENT, window, XCB_CURRENT_TIME);
    }
    Focused();  // its reply comes when all of this is done
  }

 private:
  xcb_window_t Root() const { return xcb_setup_roots_iterator(xcb_get_setup(connection_)).data->root; }
  xcb_atom_t Atom(const char* name) {
    auto asked = xcb_intern_atom(connection_, 0, std::uint16_t(std::strlen(name)), name);
    auto atom = Own(xcb_intern_atom_reply(connection_, asked, nullptr));
    return atom ? atom->atom : xcb_atom_t(XCB_ATOM_NONE);
  }
  xcb_window_t Focused() {
    auto focus = Own(xcb_get_input_focus_reply(connection_, xcb_get_input_focus(connection_), nullptr));
    return focus && focus->focus > XCB_INPUT_FOCUS_POINTER_ROOT ? focus->focus : xcb_window_t(XCB_NONE);
  }

  xcb_connection_t* connection_ = std::getenv("DISPLAY") ? xcb_connect(nullptr, nullptr) : nullptr;
  bool managed_ = false;  // there is a window manager, and it decides
};

}  // namespace

std::uint32_t ObtemHandle() {
  Desktop desktop;
  auto window = desktop ? desktop.InFront() : 0;
  return window && !desktop.IsOwn(window) ? window : 0;
}
void Reativa_Janela(std::uint32_t janela) {
  Desktop desktop;
  if (desktop && janela) desktop.BringForward(janela);
}
