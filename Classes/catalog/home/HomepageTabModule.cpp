/*
 * Lays out one group of tiles from its record and picks the tiles that take the focus when it
 * enters from the left or the right. Tiles at y = 0 get a second, mirrored tile below them, linked
 * so that it follows their growth. The mirrored ones are never candidates for the focus.
 */
#include "catalog/home/HomepageTabModule.h"

#include "catalog/home/HomepageTabItem.h"
#include "core/user/MyUser.h"
#include "ui/focus/FocusManager.h"

namespace {

/// The reflections belong to the client's own background.
bool showsReflections() {
  return MyUser::getBackgroud().empty();
}

}  // namespace

bool HomepageTabModule::init() {
  if (!Layout::init()) return false;
  constexpr float pageHeight = 710;
  setContentSize(Size{static_cast<float>(module_->get_width()), pageHeight});
  for (const auto& record : module_->get_item()) {
    HomepageTabItem* item = HomepageTabItem::create(record, false);
    if (!item) continue;
    if (record.get_y() == 0) addReflection(item, HomepageTabItem::create(record, true));
    addItem(item);
  }
  module_ = nullptr;
  return true;
}

void HomepageTabModule::addItem(HomepageTabItem* item) {
  addChild(item);
  // Being higher is enough to take over, and so is reaching further out, which makes the order of
  // the records count.
  const auto isHigher = [item](const HomepageTabItem* than) {
    return item->getBoundingBox().top() > than->getBoundingBox().top();
  };
  if (!left_ || isHigher(left_) || item->getBoundingBox().x < left_->getBoundingBox().x) left_ = item;
  if (!right_ || isHigher(right_) || item->getBoundingBox().right() > right_->getBoundingBox().right()) right_ = item;
}

void HomepageTabModule::addReflection(HomepageTabItem* item, HomepageTabItem* reflection) {
  if (!reflection) return;
  const Point above = item->getPosition();
  // One tile height between the centres lets the two edges touch, the same distance that the tile
  // keeps when it isn't grown.
  add(this, reflection, {above.x, above.y - item->getContentSize().height, anchor::center});
  reflection->setVisible(showsReflections());
  item->setAssociatedItem(reflection);
  reflections_.push_back(reflection);
}

void HomepageTabModule::onEnter() {
  Layout::onEnter();
  // The background may have been changed while the page was away, so visibility is decided again
  // on entering.
  for (HomepageTabItem* reflection : reflections_) reflection->setVisible(showsReflections());
}

void HomepageTabModule::setLeftFocus() {
  if (left_) FocusManager::ChangeFocus(left_);
}
void HomepageTabModule::setRightFocus() {
  if (right_) FocusManager::ChangeFocus(right_);
}
