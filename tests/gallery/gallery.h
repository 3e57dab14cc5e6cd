// The screens of the gallery: every kind of control, the client's windows and the templates' forms, on a host and a
// pinpad that only play. The screens of a module are drawn by the counter.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/forms/forms.h"

struct Page {
  std::string name;                              // in the list, and of its picture
  std::function<void()> open;                    // returns when the screen is closed
  std::function<void(ui::Operator&)> play = {};  // what the operator does until the picture is taken
};
std::vector<Page> ControlPages();
std::vector<Page> TemplatePages();
std::vector<Page> ClientPages();
