/*
 * Makes the widgets of the user's own page that a skin can change, and remembers them so that it
 * can recolour them later. The add methods put each widget into a list with what it needs for the
 * change, such as a text's role. show() goes back to the plain look and lays the skin over it;
 * showDefault() stops at the plain look. Both use background_, so addBackground() must have run
 * before either.
 */
#include "account/profile/AccountPageSkin.h"

#include "core/text/Encoding.h"
#include "ui/controls/NorvaButton.h"

namespace {

std::string colorOf(const ptc::skin::color& colors, AccountPageSkin::Role role) {
  // There is no default case, so a compiler can warn when a new role is missing here.
  switch (role) {
    case AccountPageSkin::pageTitle:
      return colors.get_PerSkin_Title_color();
    case AccountPageSkin::dataTitle:
      return colors.get_PerSkin_DataTitle_color();
    case AccountPageSkin::data:
      return colors.get_PerSkin_Data_color();
    case AccountPageSkin::memberTitle:
      return colors.get_PerSkin_MemberTitle_color();
    case AccountPageSkin::member:
      return colors.get_PerSkin_Member_color();
    case AccountPageSkin::walletTitle:
      return colors.get_PerSkin_WalletTitle_color();
    case AccountPageSkin::wallet:
      return colors.get_PerSkin_Wallet_color();
    case AccountPageSkin::accountTitle:
      return colors.get_PerSkin_AccountTitle_color();
    case AccountPageSkin::account:
      return colors.get_PerSkin_Account_color();
  }
  return "";
}

bool hasFrame(const std::string& name) {
  return SpriteFrameCache::getInstance().find(name) != nullptr;
}

}  // namespace

void AccountPageSkin::addBackground(Node* page) {
  // Has no picture yet: show() loads the skin's own when there is one.
  background_ = addPicture(page, "", {0, 0, anchor::bottomLeft, Director::designSize});
}

Text* AccountPageSkin::addText(Node* parent, Role role, const std::string& text, float fontSize, const Place& place) {
  const Color color = role == pageTitle ? colors::title : Color::white;
  // A place with a size makes a box in which the text starts at the top left. Without a size the
  // text keeps the usual alignment.
  const bool boxed = place.size != Size{};
  Text* label = boxed
                    ? ::addText(parent, text, fontSize, place, color, HorizontalAlignment::left, VerticalAlignment::top)
                    : ::addText(parent, text, fontSize, place, color);
  // emplace_back() returns the new pair, whose first part is the label for the caller.
  return texts_.emplace_back(label, role).first;
}

Button* AccountPageSkin::addButton(Node* parent, const std::string& title, Place place, OnClick onClick,
                                   Color titleColor) {
  // Overrides whatever size the caller's place has, so the buttons made here are equally large.
  place.size = {300, 128};
  auto* button = ::addButton<NorvaButton>(parent, plainButton, title, place, std::move(onClick));
  button->setTitleColors(titleColor, Color::white);
  return buttons_.emplace_back(button, titleColor).first;
}

void AccountPageSkin::addTitleStrip(Node* panel, Point center) {
  strips_.push_back(addPicture(panel, "userinfoscene_title_bg.png", {center.x, center.y}));
}

void AccountPageSkin::show(const ptc::skin& skin) {
  const ptc::skin::color& colors = skin.get_color();
  showDefault();  // nothing of the skin before stays
  for (Node* strip : strips_) strip->setVisible(false);
  for (const auto& [text, role] : texts_) text->setColor(HexToRGB(colorOf(colors, role)));
  for (const auto& [button, _] : buttons_) {
    button->setTitleColors(HexToRGB(colors.get_btn_normal()), HexToRGB(colors.get_btn_seleted()));
    // Both pictures must be there. A skin that brings one of them keeps the plain pair, which
    // showDefault() has just put back.
    if (hasFrame("skin_normal.png") && hasFrame("skin_select.png"))
      button->loadTextures("skin_normal.png", "skin_select.png");
  }
  // Must stay the last step, since it returns early: a skin without a background leaves the
  // backdrops visible.
  if (!hasFrame("PerSkin_background.jpg")) return;
  background_->loadTexture("PerSkin_background.jpg");
  background_->setVisible(true);
  for (Node* backdrop : backdrops_) backdrop->setVisible(false);
}

// Also the first step of show(), so whatever else a skin comes to change has to be put back here,
// or it would stay on under the next skin.
void AccountPageSkin::showDefault() {
  for (Node* strip : strips_) strip->setVisible(true);
  for (Node* backdrop : backdrops_) backdrop->setVisible(true);
  for (const auto& [text, _] : texts_) text->setColor(Color::white);
  for (const auto& [button, titleColor] : buttons_) {
    // The third picture is for the disabled state, which looks like the normal one.
    button->loadTextures(plainButton.normal, plainButton.pressed, plainButton.normal);
    button->setTitleColors(titleColor, Color::white);
  }
  background_->setVisible(false);
}
