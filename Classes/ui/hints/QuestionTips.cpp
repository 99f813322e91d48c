/*
 * Places a question mark button on a screen with a hidden bubble beside it. The handlers share the
 * bubble's visibility: a click toggles it, a focus change in key mode shows or hides it, and a
 * touch on neither the mark nor the bubble hides it.
 */
#include "ui/hints/QuestionTips.h"

#include "ui/Build.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/TipsLayout.h"

Button* addQuestionTips(Node* screen, const Text* title, const std::string& tips) {
  return addQuestionTips(screen, {title->getBoundingBox().right() + 10, title->getPosition().y}, tips, true);
}

Button* addQuestionTips(Node* screen, Point left, const std::string& tips, bool below) {
  // Above the marks, so that it also hears of a touch on another one.
  auto* bubble = add(screen, TipsLayout::create(tips, below),
                     {left.x - 12, left.y + (below ? -32 : 32), below ? anchor::topLeft : anchor::bottomLeft, {}, 3});
  bubble->setVisible(false);
  Button* button = addButton(screen, {"question_tips_normal.png", "question_tips_select.png", ""}, "",
                             {left.x, left.y, anchor::left, {}, 2}, {});
  button->addClickEventListener([bubble](Widget* mark) {
    bubble->setVisible(!bubble->isVisible());
    // In key mode the mark stays highlighted even when this click has closed the bubble.
    mark->setHighlighted(bubble->isVisible() || FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_KEY);
  });
  button->setFocusChangedCallback([=](Widget*, Widget* gained) {
    if (FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_KEY) bubble->setVisible(gained == button);
  });
  auto* elsewhere = TouchListener::create();
  elsewhere->onTouchBegan = [=](const Touch& touch, Event&) {
    if (button->hitTest(touch.point) || bubble->hitTest(touch.point)) return false;
    bubble->setVisible(false);
    FocusManager::ClearFocus(button);
    // False leaves the touch unclaimed, so whatever lies under the finger can still react to it.
    return false;
  };
  EventDispatcher::getInstance().addListener(elsewhere, bubble);
  return button;
}
