/*
 * Makes the common widgets, sets them up and hands them to add(), which places them and puts them
 * into the parent. The more special builders rest on the simpler ones: a nine-slice is a picture
 * first, a touch area a layout.
 */
#include "ui/Build.h"

ImageView* addPicture(Node* parent, const std::string& name, const Place& place) {
  return add(parent, ImageView::create(name), place);
}

ImageView* addNineSlice(Node* parent, const std::string& name, const Place& place,
                        const std::optional<Rect>& capInsets) {
  ImageView* picture = addPicture(parent, name, place);
  picture->setNineSlice(true);
  if (capInsets) picture->setCapInsets(*capInsets);
  return picture;
}

Text* addText(Node* parent, const std::string& text, float fontSize, const Place& place, Color color,
              std::optional<HorizontalAlignment> horizontal, VerticalAlignment vertical) {
  Text* label = Text::create(text, fontSize);
  label->setTextColor(color);
  if (!horizontal) {
    // Only a text without a box follows its anchor: x = 0 aligns left, 1 right, and 0.3 centres.
    // With a size, or with no anchor given, 0.5 stands in, which centres too.
    const float x = place.size == Size{} && place.anchor ? place.anchor->x : 0.5f;
    horizontal = x == 0 ? HorizontalAlignment::left : x == 1 ? HorizontalAlignment::right : HorizontalAlignment::center;
  }
  label->setTextHorizontalAlignment(*horizontal);
  label->setTextVerticalAlignment(vertical);
  return add(parent, label, place);
}

Layout* addLayout(Node* parent, const Place& place) {
  return add(parent, Layout::create(), place);
}

Layout* addTouchArea(Node* parent, const Place& place, OnClick onClick) {
  Layout* area = addLayout(parent, place);
  area->setTouchEnabled(true);
  area->addClickEventListener(onClick);
  return area;
}

void dressButton(Button* button, const ButtonLook& look, const std::string& title, const Place& place) {
  button->loadTextures(look.normal, look.pressed, look.disabled);
  button->setNineSlice(place.size != Size{});
  button->setTitleFontSize(look.fontSize);
  if (look.titleColor) button->setTitleColor(*look.titleColor);
  button->setTitleText(title);
}
