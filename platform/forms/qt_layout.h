// Where the controls of a form stand. Forms give no coordinates: the order of declaration makes the rows, and the
// number of rows decides how close together they stand.
#pragma once

#include <functional>
#include <string>

#include "platform/forms/qt_widgets.h"

using WidgetOf = std::function<QWidget*(const ui::Control&)>;

std::string LayoutKey(const ui::Form&);  // the form is laid out anew when it changes
void LayOut(const ui::Form&, FormWindow&, const WidgetOf&);
void Fit(ui::Control&, QWidget&);  // once it has its place: what is too long for it is shown in smaller type
