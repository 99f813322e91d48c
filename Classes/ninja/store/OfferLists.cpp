/*
 * Parses the service's JSON for a page and hands the record to a list of tiles. Where parsing
 * fails, show returns and leaves what is on display; the list is made with the first good record
 * and updated from then on. The user's own scrolls are also kept in page_, so that an opened one
 * can be taken out and the rest shown again.
 */
#include "ninja/store/OfferLists.h"

#include "core/text/NorvaLanguage.h"

void NinjaStoreDailyNinjaSoul::show(const std::string& infoJson) {
  ptc::NinjaStoreInfo2 page;
  if (!page.from_json(infoJson)) return;
  if (!list_) list_ = add(this, make<NinjaStoreSoulList>(gameId_), NinjaStoreSoulList::place);
  list_->update(page);
}

void NinjaStoreMysteryScroll::show(const std::string& infoJson) {
  ptc::NinjaStoreInfo3 page;
  if (!page.from_json(infoJson)) return;
  if (!list_) list_ = add(this, make<NinjaStoreScrollList>(gameId_), NinjaStoreScrollList::place);
  list_->update(page);
}

void NinjaStoreMyScroll::show(const std::string& infoJson) {
  ptc::NinjaStoreInfo4 page;
  if (!page.from_json(infoJson)) return;
  page_ = page;
  if (!list_) {
    emptyHint_ = addLayout(this, {0, 0});
    addPicture(emptyHint_, "image/list_empty_img.png", {730, 650});
    addText(emptyHint_, tr("ninja_store_no_my_scrolls"), 36, {730, 350});
    list_ = add(this, make<NinjaStoreMyScrollList>(gameId_), NinjaStoreMyScrollList::place);
    on(this, events::NINJASTOREOPEN_SCROLL_SUCCESS, [this](int index) { drop(index); });
  }
  showScrolls();
}

void NinjaStoreMyScroll::showScrolls() {
  list_->update(page_);
  emptyHint_->setVisible(page_.get_scroll().empty());
}

void NinjaStoreMyScroll::drop(int index) {
  std::vector<OwnScroll>& scrolls = page_.get_scroll();
  // With 3 scrolls only 0 to 2 are taken; an index that no longer fits a newer page is ignored.
  if (index < 0 || index >= std::ssize(scrolls)) return;
  scrolls.erase(scrolls.begin() + index);
  showScrolls();
}
