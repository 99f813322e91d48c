/*
 * Watches its scroll position each frame and asks for more entries once the end is in view. A
 * request needs the list to be armed, which setCanLoadMore(true) does after a delay, and no footer
 * to be there. It disarms the list, adds the footer and calls the callback; the owner then calls
 * LoadFinish() and arms the list again for the next page. The footer is a LoadMoreLayout in a row,
 * whose text changes on a timer.
 */
#include "ui/list/NorvaListView.h"

#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/FocusMoves.h"

bool NorvaListView::init() {
  if (!ListView::init()) return false;
  onFocusMoved(this, [this](Widget* gained) { showEndWith(gained); });
  return true;
}

/// Keys scroll only as far as what has the focus, which may end above its row's edge: more would never be asked for.
void NorvaListView::showEndWith(const Node* focused) {
  if (FocusManager::getFocusMode() != FocusManager::FOCUS_MODE_KEY) return;
  // The footer is an item too: with 7 items, the last of them the footer, the last real one has
  // index 5.
  const Widget* last = getItem(getItemCount() - (footer_ ? 2 : 1));
  while (focused && focused != last) focused = focused->getParent();
  // The climb has ended at the last row, or at null when the focus is elsewhere.
  if (focused) scrollToBottom(0.15f);
}

void NorvaListView::setCanLoadMore(bool can) {
  if (can) {
    wanted_ = true;
    // A repeated call starts the 1.5 seconds anew.
    unschedule("arm");
    scheduleOnce("arm", 1.5f, [this](float seconds) { DelaySetCanLoadMore(seconds); });
  } else {
    armed_ = false;
  }
}

void NorvaListView::DelaySetCanLoadMore(float) {
  armed_ = wanted_;
}

void NorvaListView::ShowLoadMore() {
  if (footer_) return;
  const float width = getContentSize().width, height = 58;
  Layout* row = addLayout(nullptr, {0, 0, anchor::center, {width, height}});
  add(row, LoadMoreLayout::create(), {width / 2, height / 2, anchor::center});
  footer_ = row;
  pushBackItem(row);
}

void NorvaListView::LoadFinish() {
  // footer_ is cleared first, while the local reference keeps the row alive until it is removed.
  // Without a footer nothing happens.
  if (const RefPtr<Widget> footer = std::exchange(footer_, nullptr)) removeChild(footer.get());
}

void NorvaListView::onEnter() {
  ListView::onEnter();
  scheduleUpdate();
}

void NorvaListView::onExit() {
  ListView::onExit();
  unscheduleUpdate();
}

void NorvaListView::update(float seconds) {
  ListView::update(seconds);
  // The container's y is negative as long as something lies below the view, and reaches 0 at the
  // end.
  if (!armed_ || footer_ || getInnerContainer()->getPosition().y < 0) return;
  armed_ = false;
  ShowLoadMore();
  if (!isDragging()) scrollToBottom(0.15f);
  // Comes last, so that a callback that has its entries at once finds the footer there to remove.
  loadMore_();
}

bool LoadMoreLayout::init() {
  if (!Layout::init()) return false;
  const std::string text = tr("load_more_tips");
  // The longest text comes first, because the label's width is measured once, below, and must hold
  // all four.
  tips_ = {text + "...", text, text + ".", text + ".."};
  const ImageView* icon = addPicture(this, "ListView_LoadMore_Img.png", {0, 19, anchor::left});
  const float left = icon->getContentSize().width + 17;
  label_ = addText(this, tips_.front(), 32, {left, 19, anchor::left}, colors::grey);
  setContentSize(left + label_->getContentSize().width, 38);
  schedule(
      "tips", [this](float seconds) { UpdateTips(seconds); }, 0.5f);
  return true;
}

void LoadMoreLayout::UpdateTips(float) {
  label_->setString(tips_[next_]);
  next_ = (next_ + 1) % tips_.size();
}
