#include "catalog/detail/together/GameLanTipsLoopLayout.h"

#include "ui/Build.h"
#include "ui/Keys.h"
#include "ui/list/ScrollPage.h"
#include "ui/picture/AnyImageView.h"

bool GameLanTipsLoopLayout::init() {
  if (!Tile::init()) return false;
  constexpr Point middle{650, 427.5};
  setContentSize(1300, 855);
  Node* frame = addNineSlice(this, "image/gamelist_item_select.png", {middle.x, middle.y, anchor::center, {1310, 742}});
  setLook([frame](bool pressed) { frame->setVisible(pressed); });
  pages_ = add(this, PageView::create(), {middle.x, middle.y, anchor::center, {1300, 732}});
  pages_->setDirection(ScrollView::Axis::vertical);
  for (const std::string& url : pictures_)
    add(addLayout(pages_, {}), AnyImageView::create(), {650, 366, anchor::center, {1280, 722}})->setImageURL(url);

  Button* up = addButton(this, {"arrow_up_icon.png", "", ""}, "", {middle.x, 855, anchor::top}, [this] { toUp(); });
  Button* down =
      addButton(this, {"arrow_down_icon.png", "", ""}, "", {middle.x, 0, anchor::bottom}, [this] { toDown(); });
  // The arrows are for touch. The focus has to stay on the tile, since the up and down keys work
  // only while it has it.
  for (Button* arrow : {up, down}) arrow->setFocusEnabled(false);
  // The first page has none above it, and the listener has not run yet.
  up->setVisible(false);
  pages_->addPageTurnedListener([up, down](PageView* pages) {
    // Of three pages, the first shows only the lower arrow, the second both and the third only the
    // upper.
    up->setVisible(pages->getCurrentPageIndex() > 0);
    down->setVisible(pages->getCurrentPageIndex() + 1 < pages->getPageCount());
  });
  onFocusedKey(this, keys::up, [this] { toUp(); });
  onFocusedKey(this, keys::down, [this] { toDown(); });
  return true;
}

void GameLanTipsLoopLayout::turn(int pages) {
  turnAround(pages_, pages_->getCurrentPageIndex(), pages);
}
