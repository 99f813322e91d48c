#pragma once

// Short widget building: a row of a screen's layout is one line.
//
//   addPicture(this, "scene_back_icon.png", {106, 994});
//   addText(this, tr("userinfo_title"), 40, {142, 994, anchor::left}, colors::title);
//   addNineSlice(box, "dialog_title_background.png", {0, 682, anchor::bottomLeft, {1150, 77}});
//   addButton(box, plainButton, tr("common_return"), {577, 28, anchor::bottom}, [this] { leave(); });
//
// addInput() is in ui/controls/TextInput.h. Everything else there is goes through add().

#include <concepts>
#include <optional>

#include "core/Base.h"

namespace anchor {
inline constexpr Point bottomLeft{0, 0}, bottom{0.5, 0}, bottomRight{1, 0};
inline constexpr Point left{0, 0.5}, center{0.5, 0.5}, right{1, 0.5};
inline constexpr Point topLeft{0, 1}, top{0.5, 1}, topRight{1, 1};
}  // namespace anchor

namespace colors {
inline constexpr Color title{200, 200, 200, 200};  ///< of a screen
inline constexpr Color grey{188, 188, 188, 255};
inline constexpr Color darkGrey{153, 153, 153, 255};
inline constexpr Color green{35, 170, 55, 255};
inline constexpr Color yellow{255, 244, 66, 255};
}  // namespace colors

/// A click function with or without the widget that was clicked.
class OnClick {
 public:
  OnClick() = default;
  OnClick(Widget::ClickHandler handler) : handler_(std::move(handler)) {}
  template <std::invocable F>
  requires(!std::invocable<F, Widget*>) OnClick(F function)
      : handler_([function = std::move(function)](Widget*) mutable { function(); }) {}
  template <std::invocable<Widget*> F>
  OnClick(F function) : handler_(std::move(function)) {}
  operator Widget::ClickHandler() const { return handler_; }

 private:
  Widget::ClickHandler handler_;
};

/// Where something lies in its parent. What is left out stays as the widget has it: its own anchor, and the size of its
/// content.
struct Place {
  float x = 0;
  float y = 0;
  std::optional<Point> anchor = std::nullopt;
  Size size = {};
  int z = 0;
};

/// Puts the node there and adds it; without a parent it is only set up.
template <class T>
T* add(Node* parent, T* node, const Place& place) {
  if (place.size != Size{}) node->setContentSize(place.size);
  if (place.anchor) node->setAnchorPoint(*place.anchor);
  node->setPosition(Point{place.x, place.y});
  if (parent) parent->addChild(node, place.z);
  return node;
}

/// A sprite frame by its name, a file by its path. Stretched whole to its size.
ImageView* addPicture(Node* parent, const std::string& name, const Place& place);
/// Stretched to its size with its corners as they are.
ImageView* addNineSlice(Node* parent, const std::string& name, const Place& place,
                        const std::optional<Rect>& capInsets = {});

/// In a box of its own a text stands in the middle. Elsewhere its lines begin, end or centre where its anchor is.
Text* addText(Node* parent, const std::string& text, float fontSize, const Place& place, Color color = Color::white,
              std::optional<HorizontalAlignment> horizontal = {},
              VerticalAlignment vertical = VerticalAlignment::center);

/// A box for other widgets.
Layout* addLayout(Node* parent, const Place& place);
/// A box that does something when it is clicked.
Layout* addTouchArea(Node* parent, const Place& place, OnClick onClick);

struct ButtonLook {
  std::string normal, pressed, disabled;
  float fontSize = 36;
  std::optional<Color> titleColor = std::nullopt;  ///< as the button has it unless set
};
inline const ButtonLook plainButton{"button_normal.png", "button_select.png", ""};
inline const ButtonLook smallTitleButton{"button_normal.png", "button_select.png", "", 32};

/// Sets a button up. Its pictures keep their corners when it gets a size of its own.
void dressButton(Button* button, const ButtonLook& look, const std::string& title, const Place& place);

/// B may be a class of button with a look of its own.
template <class B = Button>
B* addButton(Node* parent, const ButtonLook& look, const std::string& title, const Place& place, OnClick onClick = {}) {
  B* button = B::create();
  dressButton(button, look, title, place);
  button->addClickEventListener(onClick);
  return add(parent, button, place);
}
