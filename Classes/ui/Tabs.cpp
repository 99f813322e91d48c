#include "ui/Tabs.h"

#include <algorithm>

#include "ui/FocusManager.h"

namespace {
const std::string restTimer = "rest";
}

bool Tabs::init() {
  auto* focus = FocusListener::create();
  focus->onFocusChanged = [this](Widget*, Widget* gained) { focusMoved(gained); };
  EventDispatcher::getInstance().addListener(focus, this);
  return Node::init();
}

int Tabs::addTab(Button* tab) {
  const int index = getCount();
  tabs_.push_back(tab);
  tab->setTitleColor(otherColor_);
  tab->addClickEventListener([this, index](Widget*) { clicked(index); });
  tab->addTouchEventListener([this](Widget* touched, TouchPhase phase) {
    if (phase == TouchPhase::began) FocusManager::ChangeFocus(touched);
    if (phase == TouchPhase::cancelled) unschedule(restTimer);  // the finger scrolled
  });
  return index;
}

void Tabs::clear() {
  unschedule(restTimer);
  tabs_.clear();
  shown_ = -1;
}

Button* Tabs::getTab(int index) const {
  return index >= 0 && index < getCount() ? tabs_[index].get() : nullptr;
}

int Tabs::indexOf(const Widget* widget) const {
  for (int i = 0; i < getCount(); ++i)
    if (tabs_[i].get() == widget) return i;
  return -1;
}

bool Tabs::hasFocus() const {
  return std::any_of(tabs_.begin(), tabs_.end(), [](const RefPtr<Button>& tab) { return tab->isFocused(); });
}

void Tabs::open(int index, bool entered) {
  unschedule(restTimer);
  if (index == shown_ || !getTab(index)) return;
  shown_ = index;
  colorTitles();
  if (onOpen_) onOpen_(index, entered);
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
  if (rest_ > 0)
    scheduleOnce(restTimer, rest_, [this, index](float) { open(index); });
  else
    open(index);
}

void Tabs::setColors(Color shown, Color others) {
  shownColor_ = shown;
  otherColor_ = others;
  colorTitles();
}

void Tabs::colorTitles() {
  for (int i = 0; i < getCount(); ++i) tabs_[i]->setTitleColor(i == shown_ ? shownColor_ : otherColor_);
}

void Tabs::useTriggers() {
  auto* pads = ControllerListener::create();
  pads->onKeyUp = [this](Controller*, int key, Event&) {
    if (key == AXIS_LEFT_TRIGGER) open(shown_ - 1, true);
    if (key == AXIS_RIGHT_TRIGGER) open(shown_ + 1, true);
  };
  EventDispatcher::getInstance().addListener(pads, this);
}
