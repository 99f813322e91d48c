#include "settings/help/PagedWebView.h"

#include "ui/Keys.h"
#include "ui/focus/FocusMoves.h"

bool PagedWebView::init() {
  if (!WebView::init()) return false;
  auto* keyboard = KeyListener::create();
  keyboard->onKeyPressed = [this](int key, Event&) { keyPressed(key); };
  auto* pads = ControllerListener::create();
  pads->onKeyDown = [this](Controller*, int key, Event&) { keyPressed(key); };
  EventDispatcher::getInstance().addListener(keyboard, this);
  EventDispatcher::getInstance().addListener(pads, this);
  return true;
}

void PagedWebView::onEnter() {
  WebView::onEnter();
  setVisible(true);
  focusUnlessTaken(this);
}

void PagedWebView::onExit() {
  setVisible(false);
  WebView::onExit();
}

void PagedWebView::keyPressed(int key) {
  if ((keys::up | KEY_KP_UP).contains(key)) onPageUp();
  if ((keys::down | KEY_KP_DOWN).contains(key)) onPageDown();
}
