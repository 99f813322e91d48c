/*
 * Keeps one of a set of buttons as the shown tab and decides when focus, click or key opens
 * another. Focus starts a timer, and clicks and the right key go through clicked(), which opens
 * the tab or, if it is shown already, enters its page. All of them meet in open(), which stops the
 * timer, changes the look and tells the owner.
 */
#include "ui/tabs/Tabs.h"

#include <algorithm>

#include "ui/Keys.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/FocusMoves.h"

namespace {
const std::string restTimer = "rest";
}

bool Tabs::init() {
  onFocusMoved(this, [this](Widget* gained) { focusMoved(gained); });
  return Node::init();
}

void Tabs::onExit() {
  unschedule(restTimer);
  Node::onExit();
}

int Tabs::addTab(Button* tab, Node* page) {
  const int index = getCount();
  tabs_.push_back({tab, page});
  updateLook();
  tab->addClickEventListener([this, index](Widget*) { clicked(index); });
  tab->addTouchEventListener([this](Widget* touched, TouchPhase phase) {
    if (phase != TouchPhase::began) return;
    FocusManager::ChangeFocus(touched);
    unschedule(restTimer);  // it may scroll; a click opens at once
  });
  // Or the key would lead into the page of the tab before.
  onFocusedKey(tab, keys::right, [this, index] {
    // The timer runs only while a tab waits to open, so otherwise the key is left to its usual
    // work.
    const bool rests = isScheduled(restTimer);
    if (rests) clicked(index);
    return rests;
  });
  return index;
}

void Tabs::clear() {
  unschedule(restTimer);
  tabs_.clear();
  shown_ = -1;
}

Button* Tabs::getTab(int index) const {
  return index >= 0 && index < getCount() ? tabs_[index].button.get() : nullptr;
}

int Tabs::indexOf(const Widget* widget) const {
  for (int i = 0; i < getCount(); ++i)
    if (getTab(i) == widget) return i;
  return -1;
}

bool Tabs::hasFocus() const {
  return std::any_of(tabs_.begin(), tabs_.end(), [](const Tab& tab) { return tab.button->isFocused(); });
}

void Tabs::open(int index, bool entered) {
  // Before the checks, so that opening the tab that is shown also calls off one that was waiting.
  unschedule(restTimer);
  if (index == shown_ || !getTab(index)) return;
  // Set before the focus moves, so that focusMoved() finds this tab shown already and doesn't open
  // it again.
  shown_ = index;
  updateLook();
  if (entered) FocusManager::ChangeFocus(getTab(index));
  if (const auto onOpen = onOpen_) onOpen(index, entered);
}

void Tabs::clicked(int index) {
  if (index != shown_)
    open(index, true);
  else if (onEnterPage_)
    onEnterPage_();
}

void Tabs::focusMoved(const Widget* gained) {
  // Only where the focus rests is opened, and nothing once it has left the tabs: it would lose its widget.
  unschedule(restTimer);
  const int index = indexOf(gained);
  if (index < 0 || index == shown_) return;
  // With a rest of 0.8 seconds, focus that leaves tab 2 after 0.5 for tab 3 starts anew, and only
  // tab 3 opens.
  if (rest_ > 0)
    scheduleOnce(restTimer, rest_, [this, index](float) { open(index); });
  else
    open(index);
}

void Tabs::setColors(Color shown, Color others) {
  shownColor_ = shown;
  otherColor_ = others;
  updateLook();
}

void Tabs::updateLook() {
  for (const auto& [button, page] : tabs_) {
    // With no tab shown this is false for every button, so all pages are hidden.
    const bool shown = button.get() == getShownTab();
    button->setTitleColor(shown ? shownColor_ : otherColor_);
    if (page) page->setVisible(shown);
  }
}
