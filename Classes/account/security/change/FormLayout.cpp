/*
 * Gives forms their lines, boxes and foot at heights chosen by the caller, then shifts the whole
 * form when it enters, so that its contents are centred whatever those heights were.
 */
#include "account/security/change/FormLayout.h"

#include "core/text/NorvaLanguage.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/HeldDevice.h"

bool FormLayout::init() {
  if (!Layout::init()) return false;
  setContentSize(Director::designSize);
  return true;
}

void FormLayout::onEnter() {
  Layout::onEnter();
  // A form that has been shifted keeps its place when it enters again.
  if (getPosition().y != 0) return;
  // What it holds stands in the middle between the title and the hints.
  constexpr float room = 535;
  // Both start at the opposite edge, so that the first child can move them.
  float bottom = Director::designSize.height, top = 0;
  for (const auto& child : getChildren()) {
    bottom = std::min(bottom, child->getBoundingBox().y);
    top = std::max(top, child->getBoundingBox().top());
  }
  // Children reaching from 250 to 750 have their middle at 500, so the form moves up by 35.
  setPositionY(std::round(room - (bottom + top) / 2));
}

Text* FormLayout::addLine(const std::string& text, float y, Color color) {
  return addText(this, text, 30, {middle, y}, color)->setOneLine(Director::designSize.width - 100);
}

TextInput* FormLayout::addBox(const std::string& hint, float y, const InputKind& kind) {
  TextInput* box = addInput(this, hint, {560, y, anchor::bottomLeft, {800, 76}}, kind);
  // exchange returns the old value, which is false for the first box alone; later boxes leave the
  // focus where it is.
  if (!std::exchange(hasBox_, true)) FocusManager::ChangeFocus(box);
  return box;
}

void FormLayout::addFoot(float y, const std::string& title, OnClick onClick, float buttonDistance) {
  hideFromFinger(addLine(tr("common_tvtip"), y, colors::grey));
  // With y at 460 and the default distance of 105, the button stands at 355.
  addButton(this, plainButton, title, {middle, y - buttonDistance}, std::move(onClick));
}
