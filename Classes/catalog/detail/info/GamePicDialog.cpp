/*
 * Lays the pictures out as pages over the whole screen, opens at the chosen one and keeps a page
 * counter in step with each turn. The left and right keys turn the pages; B or a click on a page
 * closes the dialog.
 */
#include "catalog/detail/info/GamePicDialog.h"

#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/Keys.h"
#include "ui/picture/AnyImageView.h"

bool GamePicDialog::init() {
  if (!Dialog::init()) return false;
  const Place screen{0, 0, anchor::bottomLeft, Director::designSize};
  setBackgroundType(BACKGROUND_SHADE);
  setDismissOnControllerKey(BUTTON_B);
  Layout* content = addLayout(nullptr, screen);
  setContentNode(content);

  PageView* pages = add(content, PageView::create(), screen);
  for (const GameRecord::pic& picture : pictures_)
    add(pages, AnyImageView::create(), screen)->setImageURL(picture.get_pic_file());
  pages->setCurrentPageIndex(first_);
  pages->addClickEventListener([this](Widget*) { dismiss(); });  // nothing lies outside for a finger

  Text* counter = addText(content, "", 36, {960, 100, anchor::center});
  const auto count = [counter](PageView* view) {
    counter->setString(sf("%d / %d", view->getCurrentPageIndex() + 1, view->getPageCount()));
  };
  // The listener is added only below, so without this first call the counter would stay blank
  // until a turn. Indices start at 0: the first of five pages reads "1 / 5".
  count(pages);
  pages->addPageTurnedListener(count);
  onKey(this, keys::left | keys::right,
        [pages](int key) { pages->scrollToPage(pages->getCurrentPageIndex() + (keys::left.contains(key) ? -1 : 1)); });
  return true;
}
