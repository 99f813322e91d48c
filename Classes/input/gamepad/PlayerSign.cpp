/*
 * Draws a player's sign with the short name of his pad. Highlight and rest share one method, which
 * first undoes what a fade-out has left behind, so either can interrupt the animation.
 */
#include "input/gamepad/PlayerSign.h"

#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "ui/Build.h"

std::string shortPadName(const std::string& name) {
  // 16 bytes stay whole; from 17 on at most 15 and the dots remain, 18 in all.
  return name.size() < 17 ? name : firstBytes(name, 15) + "...";
}

bool PlayerSign::init() {
  if (!Node::init()) return false;
  setCascadeOpacityEnabled(true);
  sign_ = add(this, ImageView::create(), {0, 34});
  title_ = addText(this, "", 41, {0, -40});
  showPad(std::nullopt);
  return true;
}

void PlayerSign::showPad(const std::optional<std::string>& name) {
  setTitleString(name ? shortPadName(*name) : tr("controller_management_null"));
  setPlayerSignHightLight(false);
}

void PlayerSign::setPlayerSignHightLight(bool lit) {
  // A running fade would go on changing scale and opacity and later reset the picture.
  stopAllActions();
  setScale(1);
  setOpacity(255);
  sign_->loadTexture(sf(lit ? "ControllerManagement_%dP_select.png" : "ControllerManagement_%dP.png", position_ + 1));
  title_->setTextColor(lit ? Color{49, 237, 77, 255} : Color::white);
}

void PlayerSign::fadeOut() {
  runAction(action::sequence({action::together({action::scaleTo(0.4f, 1.6f), action::fadeOut(0.4f)}),
                              action::call([this] { setPlayerSignHightLight(false); })}));
}
