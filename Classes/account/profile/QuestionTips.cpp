/*
 * Places question marks on a layer and keeps at most one of their bubbles open. With keys the
 * bubble follows the focus, with touch it follows clicks, and both go through showBubble. A touch
 * outside a bubble closes it through the layer's own listener.
 */
#include "account/profile/QuestionTips.h"

#include "ui/Build.h"
#include "ui/controls/TipsLayout.h"
#include "ui/focus/FocusManager.h"

bool QuestionTips::init() {
  if (!Layer::init()) return false;
  auto* touches = TouchListener::create();
  touches->onTouchBegan = [this](const Touch& touch, Event&) {
    for (const auto& [mark, bubble] : tips_) {
      if (bubble->getWorldBoundingBox().contains(touch.point)) continue;
      bubble->setVisible(false);
      FocusManager::ClearFocus(mark);
    }
    // Not claiming the touch leaves it to the widgets below; the listener only watches.
    return false;
  };
  EventDispatcher::getInstance().addListener(touches, this);
  return true;
}

void QuestionTips::addTip(Point markPlace, const std::string& text, Point bubblePlace, bool below) {
  // The order of 1 lifts the bubble over marks that are added later.
  Node* bubble = add(this, TipsLayout::create(text, below),
                     {bubblePlace.x, bubblePlace.y, below ? anchor::topLeft : anchor::bottomLeft, {}, 1});
  bubble->setVisible(false);
  Button* mark = addButton(this, {"question_tips_normal.png", "question_tips_select.png", ""}, "",
                           {markPlace.x, markPlace.y, anchor::left},
                           [this, bubble](Widget* clicked) { showBubble(bubble->isVisible() ? nullptr : clicked); });
  // A finger brings the focus too, but its click decides.
  mark->setFocusChangedCallback([this](Widget*, Widget* gained) {
    // The widget that gains the focus may be no mark at all; then nothing matches and all bubbles
    // close.
    if (FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_KEY) showBubble(gained);
  });
  tips_.push_back({mark, bubble});
}

void QuestionTips::showBubble(const Widget* shown) {
  const bool byKeys = FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_KEY;
  for (const auto& [mark, bubble] : tips_) {
    bubble->setVisible(mark == shown);
    // With keys the focused mark stays highlighted even after a click has closed its bubble.
    mark->setHighlighted(mark == shown || (byKeys && mark->isFocused()));
  }
}
