/*
 * Builds the title row from an icon and a one-line text at the same height, and places a LoadState
 * by its centre.
 */
#include "ui/controls/ScreenFrame.h"

#include "ui/controls/LoadState.h"

Text* addScreenTitle(Node* screen, const std::string& title, float fontSize, Color color, float y) {
  addPicture(screen, "scene_back_icon.png", {106, y});
  return addText(screen, title, fontSize, {142, y, anchor::left}, color)->setOneLine(1300);
}

LoadState* addEmptyHint(Node* parent, const std::string& text, Point center) {
  return add(parent, LoadState::create(text), {center.x, center.y});
}
