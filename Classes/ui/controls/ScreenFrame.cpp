#include "ui/controls/ScreenFrame.h"

Text* addScreenTitle(Node* screen, const std::string& title, float fontSize, Color color, float y) {
  addPicture(screen, "scene_back_icon.png", {106, y});
  return addText(screen, title, fontSize, {142, y, anchor::left}, color);
}

Layout* addEmptyHint(Node* parent, const std::string& text, Point center) {
  Layout* hint = addLayout(parent, {center.x, center.y});
  const ImageView* picture = addPicture(hint, "image/list_empty_img.png", {0, 0});
  addText(hint, text, 30, {0, -picture->getContentSize().height / 2 - 5, anchor::top});
  hint->setVisible(false);
  return hint;
}
