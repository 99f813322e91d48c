#include "ninja/store/OfferLists.h"

#include "core/text/NorvaLanguage.h"
#include "ui/focus/FocusManager.h"

bool NinjaStoreDailyNinjaSoul::init() {
  if (!Layout::init()) return false;
  if (ptc::NinjaStoreInfo2 page; page.from_json(infoJson_))
    add(this, make<NinjaStoreSoulList>(gameId_), NinjaStoreSoulList::place)->update(page);
  return true;
}

bool NinjaStoreMysteryScroll::init() {
  if (!Layout::init()) return false;
  if (ptc::NinjaStoreInfo3 page; page.from_json(infoJson_))
    add(this, make<NinjaStoreScrollList>(gameId_), NinjaStoreScrollList::place)->update(page);
  return true;
}

bool NinjaStoreMyScroll::init() {
  if (!Layout::init()) return false;
  if (!page_.from_json(infoJson_)) return true;
  emptyHint_ = addLayout(this, {0, 0});
  addPicture(emptyHint_, "image/list_empty_img.png", {730, 650});
  addText(emptyHint_, tr("ninja_store_no_my_scrolls"), 36, {730, 350});
  list_ = add(this, make<NinjaStoreMyScrollList>(gameId_), NinjaStoreMyScrollList::place);
  showScrolls();
  on(this, events::NINJASTOREOPEN_SCROLL_SUCCESS, [this](int index) { drop(index); });
  return true;
}

void NinjaStoreMyScroll::showScrolls() {
  list_->update(page_);
  emptyHint_->setVisible(page_.get_scroll().empty());
}

void NinjaStoreMyScroll::drop(int index) {
  std::vector<OwnScroll>& scrolls = page_.get_scroll();
  if (index < 0 || index >= std::ssize(scrolls)) return;
  scrolls.erase(scrolls.begin() + index);
  showScrolls();
  // The last tile has gone, and the focus with it.
  if (index > 0 && index == std::ssize(scrolls)) FocusManager::ChangeFocus(list_->getTile(scrolls.size() - 1));
}
