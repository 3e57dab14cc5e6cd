#include "platform/focus/moltra.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>
#include <xcb/xcb.h>

#include <cstring>
#include <string>

// A desktop of its own, with the windows of two programs on it
struct Focus : testing::Test {
  Focus() {
    int ends[2];
    EXPECT_EQ(pipe(ends), 0);
    server = fork();
    if (server == 0) {
      dup2(ends[1], 1);
      execlp("Xvfb", "Xvfb", "-displayfd", "1", "-screen", "0", "640x480x24", nullptr);
      _exit(127);
    }
    close(ends[1]);
    char number[16] = "";
    for (std::size_t at = 0; !std::strchr(number, '\n') && read(ends[0], number + at, 1) == 1;) ++at;
    close(ends[0]);
    setenv("DISPLAY", (":" + std::string(number, std::strcspn(number, "\n"))).c_str(), 1);
    desktop = xcb_connect(nullptr, nullptr);
    root = xcb_setup_roots_iterator(xcb_get_setup(desktop)).data->root;
    pos = Window(), client = Window();
  }
  ~Focus() override {
    xcb_disconnect(desktop);
    kill(server, SIGTERM);
    waitpid(server, nullptr, 0);
  }
  xcb_window_t Window() {
    auto window = xcb_generate_id(desktop);
    xcb_create_window(desktop, 0, window, root, 0, 0, 10, 10, 0, XCB_WINDOW_CLASS_INPUT_OUTPUT, 0, 0, nullptr);
    xcb_map_window(desktop, window);
    return window;
  }
  void GoTo(xcb_window_t window) {
    xcb_set_input_focus(desktop, XCB_INPUT_FOCUS_PARENT, window, XCB_CURRENT_TIME);
    std::free(xcb_get_input_focus_reply(desktop, xcb_get_input_focus(desktop), nullptr));
  }
  pid_t server;
  xcb_connection_t* desktop;
  xcb_window_t root, pos, client;
};

TEST_F(Focus, GoesBackToTheWindowThatHadIt) {
  GoTo(pos);
  auto before = ObtemHandle();
  EXPECT_EQ(before, pos);
  GoTo(client);
  Reativa_Janela(before);
  EXPECT_EQ(ObtemHandle(), pos);
  Reativa_Janela(0);
  Reativa_Janela(12345);  // the POS has ended
  EXPECT_EQ(ObtemHandle(), pos);
}

// It has the keyboard once a box of the POS has closed, and keys go to the window under the pointer then. An earlier
// one of the POS would come over that.
TEST_F(Focus, GoesBackToTheDesktopToo) {
  GoTo(root);
  auto before = ObtemHandle();
  EXPECT_EQ(before, root);
  GoTo(client);
  Reativa_Janela(before);
  EXPECT_EQ(ObtemHandle(), root);
}
TEST_F(Focus, AWindowOfThisProgramIsNotThePos) {
  auto asked = xcb_intern_atom(desktop, 0, 11, "_NET_WM_PID");
  auto* atom = xcb_intern_atom_reply(desktop, asked, nullptr);
  auto own = std::uint32_t(getpid()), other = own + 1;
  xcb_change_property(desktop, XCB_PROP_MODE_REPLACE, client, atom->atom, XCB_ATOM_CARDINAL, 32, 1, &own);
  xcb_change_property(desktop, XCB_PROP_MODE_REPLACE, pos, atom->atom, XCB_ATOM_CARDINAL, 32, 1, &other);
  std::free(atom);
  GoTo(client);
  EXPECT_EQ(ObtemHandle(), 0u);
  GoTo(pos);
  EXPECT_EQ(ObtemHandle(), pos);
}

TEST_F(Focus, AWindowManagerIsAsked) {
  auto asked = xcb_intern_atom(desktop, 0, 18, "_NET_ACTIVE_WINDOW");
  auto* atom = xcb_intern_atom_reply(desktop, asked, nullptr);
  xcb_change_property(desktop, XCB_PROP_MODE_REPLACE, root, atom->atom, XCB_ATOM_WINDOW, 32, 1, &pos);
  std::uint32_t wanted = XCB_EVENT_MASK_SUBSTRUCTURE_REDIRECT;
  xcb_change_window_attributes(desktop, root, XCB_CW_EVENT_MASK, &wanted);
  GoTo(client);
  EXPECT_EQ(ObtemHandle(), pos);
  Reativa_Janela(client);
  auto* event = xcb_wait_for_event(desktop);
  auto* wish = reinterpret_cast<xcb_client_message_event_t*>(event);
  EXPECT_EQ(wish->type, atom->atom);
  EXPECT_EQ(wish->window, client);
  std::free(event);
  std::free(atom);
}

TEST(NoDesktop, NothingHappens) {
  unsetenv("DISPLAY");
  EXPECT_EQ(ObtemHandle(), 0u);
  Reativa_Janela(1);
}
