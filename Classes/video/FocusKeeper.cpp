/*
 * Remembers the last focused or clicked widget of a screen in an invisible child node, and focuses
 * it when that node enters the stage again.
 */
#include "video/FocusKeeper.h"

#include "core/NodeTools.h"
#include "ui/dialog/Dialog.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/FocusMoves.h"

namespace {

class FocusKeeper : public Node {
 public:
  bool init() override {
    onFocusMoved(this, [this](Widget* gained) { remember(gained); });
    return Node::init();
  }

  void remember(Widget* widget) {
    // Widgets in dialogs are passed over, so the one focused before the dialog stays remembered.
    if (isOnScreen(widget)) last_ = widget;
  }

  void onEnter() override {
    Node::onEnter();
    // Asked again, because the reference keeps the widget alive even after it has been taken off
    // the screen.
    if (isOnScreen(last_.get())) FocusManager::ChangeFocus(last_.get());
  }

 private:
  bool isOnScreen(const Widget* widget) const {
    return widget && ContainChild(getParent(), widget) && !GetParentWithType<Dialog>(widget);
  }

  RefPtr<Widget> last_;
};

FocusKeeper* addKeeper(Node* screen) {
  auto* keeper = make<FocusKeeper>();
  screen->addChild(keeper);
  return keeper;
}

}  // namespace

void addFocusKeeper(Node* screen) {
  addKeeper(screen);
}

void addFocusKeeper(Node* screen, const EventOf<Widget*>& clicked) {
  FocusKeeper* keeper = addKeeper(screen);
  on(keeper, clicked, [keeper](Widget* widget) { keeper->remember(widget); });
}
