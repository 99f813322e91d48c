/*
 * Puts a hidden bubble and a question button beside a title, and joins them by three handlers: a
 * click toggles the bubble, a change of focus sets it, and a touch elsewhere hides it.
 */
#include "ui/controls/QuestionTips.h"

#include "ui/Build.h"
#include "ui/controls/TipsLayout.h"
#include "ui/focus/FocusManager.h"

Button* addQuestionTips(Node* screen, const Text* title, const std::string& tips) {
  const float end = title->getBoundingBox().right(), y = title->getPosition().y;
  auto* bubble = add(screen, TipsLayout::create(tips, true), {end - 2, y - 32, anchor::topLeft, {}, 1});
  bubble->setVisible(false);
  Button* button =
      addButton(screen, {"question_tips_normal.png", "question_tips_select.png", ""}, "",
                {end + 10, y, anchor::left, {}, 2}, [bubble] { bubble->setVisible(!bubble->isVisible()); });
  button->setFocusChangedCallback([=](Widget*, Widget* gained) {
    // With keys the bubble follows the focus. In other modes the click alone toggles it; otherwise
    // focus and click could undo each other.
    if (FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_KEY) bubble->setVisible(gained == button);
  });
  auto* elsewhere = TouchListener::create();
  elsewhere->onTouchBegan = [=](const Touch& touch, Event&) {
    if (button->hitTest(touch.point) || bubble->hitTest(touch.point)) return false;
    bubble->setVisible(false);
    FocusManager::ClearFocus(button);
    // The touch is not claimed, so whatever lies under the finger can still react to it.
    return false;
  };
  EventDispatcher::getInstance().addListener(elsewhere, bubble);
  return button;
}
