/*
 * Shows one page at a time below a fixed title, with a frame that follows the focus. Keys and pads
 * lead to turn, which works out the index, and show, which replaces the page; update places the
 * frame anew each time it runs. init starts shared services that the destructor ends.
 */
#include "Gallery.h"

#include "core/text/NorvaLanguage.h"
#include "net/http/HttpThread.h"
#include "ui/dialog/AlwaysDialogQueue.h"
#include "ui/focus/FocusManager.h"

bool Gallery::init() {
  if (!NorvaVirtualScene::init()) return false;
  HttpThread::getInstance();
  NorvaLanguage::getInstance()->setLanguage("zh-CN");
  for (const char* sheet : {"image/texturepacker.plist", "samples/sheet.plist"})
    SpriteFrameCache::getInstance().addSheet(sheet);
  setBackgroundColor({20, 23, 30, 255});
  page_ = addLayout(this, {0, 0, anchor::bottomLeft, Director::designSize});
  title_ = addText(this, "", 36, {40, 1040, anchor::left}, colors::title);
  addText(this, "方向键选择　回车确定　PgUp/PgDn 或 LB/RB 翻页　F1 帧率　Esc 退出", 24, {1880, 1040, anchor::right},
          colors::darkGrey);
  focusFrame_ = addNineSlice(this, "sample_focus.png", {0, 0, anchor::bottomLeft}, Rect(22, 22, 20, 20));
  scheduleUpdate();
  listen();
  show(0);
  return true;
}

void Gallery::show(int index) {
  index_ = index;
  const Page& page = *Page::all().at(index);
  // The holder may lie on the old page, so it is let go before that page is removed.
  Widget::clearFocusHolder();
  removeChild(page_);
  page_ = Layout::create();
  page_->setContentSize(Director::designSize);
  page.fill(page_);
  // Below zero, so the page lies under the title and the focus frame.
  addChild(page_, -1);
  title_->setString(std::to_string(index + 1) + "/" + std::to_string(Page::all().size()) + "　" + page.title);
}

void Gallery::turn(int pages) {
  const int count = static_cast<int>(Page::all().size());
  // Adding the count keeps the sum from going negative: of 5 pages, one back from 0 is (0 - 1 + 5)
  // % 5 = 4.
  show((index_ + pages + count) % count);
}

void Gallery::update(float) {
  const Widget* holder = Widget::getFocusHolder();
  focusFrame_->setVisible(holder && holder->isHighlighted() && holder->isVisibleInTree() &&
                          GetParentWithType<Gallery>(holder));
  // Past this line the holder can't be null, because the frame is only visible with one.
  if (!focusFrame_->isVisible()) return;
  const Rect box = holder->getWorldBoundingBox();
  // Eight points wider on each side, hence 16 more in width and height.
  focusFrame_->setPosition(box.x - 8, box.y - 8);
  focusFrame_->setContentSize(box.width + 16, box.height + 16);
}

// --- Keys and pads

void Gallery::listen() {
  auto* keys = KeyListener::create();
  keys->onKeyPressed = [this](int key, Event&) { onKey(key); };
  EventDispatcher::getInstance().addListener(keys, this);

  auto* pads = ControllerListener::create();
  // Repeats share the handler, so a shoulder button held down keeps turning pages.
  pads->onKeyDown = pads->onKeyRepeat = [this](Controller*, int key, Event&) { onPadKey(key); };
  EventDispatcher::getInstance().addListener(pads, this);
  Controller::startDiscovery();
  FocusManager::getInstance()->StartWorking();
}

Gallery::~Gallery() {
  AlwaysDialogQueue::Destroy();
  FocusManager::Destroy();
  HttpThread::Destroy();
}

void Gallery::onKey(int key) {
  switch (key) {
    case KEY_PG_UP:
      return turn(-1);
    case KEY_PG_DOWN:
      return turn(1);
    case KEY_F1:
      return Director::getInstance().setDisplayStats(!Director::getInstance().isDisplayStats());
    case KEY_BACK:
      return Director::getInstance().popScene();
  }
}

void Gallery::onPadKey(int key) {
  switch (key) {
    case BUTTON_LEFT_SHOULDER:
      return turn(-1);
    case BUTTON_RIGHT_SHOULDER:
      return turn(1);
  }
}
