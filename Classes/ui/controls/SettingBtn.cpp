/*
 * Builds the option buttons of settings, each with a ground picture below it and a tick or badge
 * left of its title. addOptions makes a row through addSettingButton and addOnGround, and its
 * click handlers share one list of buttons to move the tick.
 */
#include "ui/controls/SettingBtn.h"

static constexpr float glow = 26;

bool SettingBtn::hitTest(Point world) const {
  const Size size = getContentSize();
  // Takes the margin off all sides, so that overlapping neighbours don't catch each other's
  // touches: a button of 300 by 120 reacts within 248 by 68.
  const Rect face{glow, glow, size.width - 2 * glow, size.height - 2 * glow};
  return face.contains(convertToNodeSpace(world)) && Button::hitTest(world);
}

ImageView* SettingBtn::addMark(const std::string& picture) {
  const Size size = getContentSize();
  // The title is taken as centred. In a button 300 wide a title of 100 begins at 100, and the mark
  // ends at 92. This is computed once, so title, font size and button size must be set before.
  const float titleLeft = (size.width - measureText(getTitleText(), getTitleFontSize())) / 2;
  return addPicture(this, picture, {titleLeft - 8, size.height / 2, anchor::right});
}

void SettingBtn::setTickVisible(bool visible) {
  // Made at the first call, even one that hides it, so the button has to be dressed by then.
  if (!tick_) tick_ = addMark("game_menu_tick.png");
  tick_->setVisible(visible);
  if (badge_) badge_->setVisible(!visible);
  setTitleColor(visible ? colors::chosen : Color::white);
}

void SettingBtn::setBadge(const std::string& picture) {
  badge_ = addMark(picture);
  badge_->setVisible(!isChosen());
}

void addOnGround(Node* parent, SettingBtn* button, const std::string& title, const Place& place) {
  // Added before the button to lie below it; its place and size follow once the button has its
  // box.
  Node* ground = addNineSlice(parent, "game_menu_button_background.png", {});
  dressButton(button, {"", "safetyscene_btn_press.png", ""}, title, place);
  add(parent, button, place);
  button->setCapInsets({40, 40, 2, 2});
  const Rect box = button->getBoundingBox();
  ground->setPosition(box.center());
  ground->setContentSize(box.width - 2 * glow, box.height - 2 * glow);
}

SettingBtn* addSettingButton(Node* parent, const std::string& title, const Place& place, OnClick onClick) {
  SettingBtn* button = SettingBtn::create();
  addOnGround(parent, button, title, place);
  button->addClickEventListener(onClick);
  return button;
}

std::vector<SettingBtn*> addOptions(Node* parent, const std::vector<SettingOption>& options, int value, Place place,
                                    float step, std::function<bool(int value)> choose) {
  // The list must not be empty, as front() needs an element.
  if (std::ranges::count(options, value, &SettingOption::value) == 0) value = options.front().value;
  // Shared, because each handler is made before the list is full and is used after this function
  // has returned.
  const auto buttons = std::make_shared<std::vector<SettingBtn*>>();
  for (const SettingOption& option : options) {
    SettingBtn* button = addSettingButton(parent, option.title, place, [=, chosen = option.value](Widget* clicked) {
      // A refusal leaves all ticks as they were.
      if (!choose(chosen)) return;
      for (SettingBtn* each : *buttons) each->setTickVisible(each == clicked);
    });
    button->setTickVisible(option.value == value);
    buttons->push_back(button);
    place.x += step;
  }
  return *buttons;
}

void addCaption(Node* parent, const std::string& caption, const std::string& explanation, Point corner) {
  const Text* heading = addText(parent, caption, 36, {corner.x, corner.y, anchor::bottomLeft});
  addText(parent, explanation, 26, {heading->getBoundingBox().right() + 12, corner.y + 3, anchor::bottomLeft},
          colors::grey);
}
