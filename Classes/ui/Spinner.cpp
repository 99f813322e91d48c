#include "ui/Spinner.h"

#include "ui/Build.h"

Spinner makeSpinner(const std::string& text) {
  Layout* widget = addLayout(nullptr, {0, 0, {}, {300, 220}});
  return {widget, addText(widget, text, 36, {widget->getContentSize().width / 2, -50, anchor::center})};
}
