#include "ui/dialog/DialogFrame.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "ui/dialog/Dialog.h"
#include "ui/focus/FocusManager.h"

Layout* makePanel(Size size) {
  Layout* panel = addLayout(nullptr, {0, 0, {}, size});
  addNineSlice(panel, "dialog_content_background.png", {0, 0, anchor::bottomLeft, size})->setTag(PANEL_BACKGROUND);
  return panel;
}

Text* addTitleBar(Layout* panel, const std::string& title, float y, float fontSize) {
  const Size size{panel->getContentSize().width, titleBarHeight};
  return addTitleBar(panel, title, {0, y, anchor::bottomLeft, size}, fontSize);
}

Text* addTitleBar(Layout* panel, const std::string& title, const Place& place, float fontSize) {
  addNineSlice(panel, "dialog_title_background.png", place);
  Text* text = addText(panel, title, fontSize, place);
  text->setTag(PANEL_TITLE);
  return text;
}

Layout* addFrame(Dialog* dialog, Size size, const std::string& title, float titleY) {
  dialog->setBackgroundType(Dialog::BACKGROUND_SHADE);
  dialog->setDismissOnControllerKey(BUTTON_B);
  Layout* panel = makePanel(size);
  if (!title.empty()) addTitleBar(panel, title, titleY > 0 ? titleY : size.height - 103);
  dialog->setContentNode(panel);
  return panel;
}

Layout* addInsetFrame(Dialog* dialog, const std::string& title) {
  Layout* panel = addFrame(dialog, {1144, 784});
  addTitleBar(panel, title, {572, 722, anchor::center, {1100, titleBarHeight}});
  return panel;
}

Size dialogButtonSize(const std::string& text) {
  const float textWidth = std::trunc(measureText(text, plainButton.fontSize));
  return {std::max(303.f, textWidth + 120), 128};
}

void addToRow(Node* parent, std::vector<Button*>& row, Button* button, bool takeFocus) {
  parent->addChild(button);
  row.push_back(button);
  if (takeFocus && std::none_of(row.begin(), row.end(), [](const Button* b) { return b->isFocused(); }))
    FocusManager::ChangeFocus(button);
}

/// Long captions share the room that the short ones leave.
static float widestThatFits(const std::vector<Button*>& buttons, float room) {
  std::vector<float> widths;
  for (const Button* button : buttons) widths.push_back(button->getContentSize().width);
  std::ranges::sort(widths);
  auto left = static_cast<float>(widths.size());
  for (const float width : widths) {
    if (width * left > room) return room / left;
    room -= width;
    --left;
  }
  return std::numeric_limits<float>::max();
}

void placeInRow(const std::vector<Button*>& buttons, float width, float y) {
  constexpr float narrowestGap = 26;
  const float widest = widestThatFits(buttons, width - narrowestGap * static_cast<float>(buttons.size() + 1));
  float free = width;
  for (Button* button : buttons) {
    const Size size = button->getContentSize();
    if (size.width > widest) button->setContentSize(Size{widest, size.height});
    free -= button->getContentSize().width;
  }
  const float gap = free / static_cast<float>(buttons.size() + 1);
  float x = gap;
  for (Button* button : buttons) {
    button->setPosition(Point{x, y});
    x += button->getContentSize().width + gap;
  }
}
