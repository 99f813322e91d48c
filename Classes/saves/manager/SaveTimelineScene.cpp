/*
 * Puts a serial's card and a horizontal row of save cells on a screen, for subclasses that load
 * the saves. A subclass calls build first, as setData fills the timeline made there. A click on a
 * filled cell goes to choose, which renews the node that owns the dialogs about a save, and then
 * to the subclass's showOptions.
 */
#include "saves/manager/SaveTimelineScene.h"

#include "pay/Look.h"
#include "saves/manager/SaveItemLayout.h"
#include "saves/manager/SaveSerialItemLayout.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/FocusScroll.h"

Text* SaveTimelineScene::build(const std::string& title) {
  setBackEnable(true);
  addUsualHints(this);
  content_ = addLayout(this, {});
  add(this, LoadState::create(), {960, 540})->standFor(content_);
  card_ = add(content_, SaveSerialItemLayout::create(), {960, 689, anchor::bottom});
  card_->setFocusEnabled(false);
  timeline_ = add(content_, ListView::create(), {0, 285, anchor::bottomLeft, {1920, 318}});
  timeline_->setDirection(ScrollView::Axis::horizontal);
  return addScreenTitle(this, title, 40, Color::white);
}

void SaveTimelineScene::setData(std::vector<Save> saves, int serialId) {
  constexpr size_t fewestCells = 6;
  if (chosen_ && std::ranges::count(saves, chosen_->getTag(), &Save::get_id) == 0)
    std::exchange(chosen_, nullptr)->removeFromParent();
  Save emptySlot;
  emptySlot.set_serial_id(serialId);
  // Taken before the padding, so it counts real saves. Item 0 is the margin, which makes save n
  // item n: 3 saves give 3, and none give 1, the first empty slot.
  const int lastSave = std::max(static_cast<int>(saves.size()), 1);  // its place, behind the margin
  saves.resize(std::max(saves.size(), fewestCells), emptySlot);

  // A reference to the timeline's own items, so whatever is needed of the old cells is read before
  // removeAllItems.
  const std::vector<Widget*>& cells = timeline_->getItems();
  const bool isFirst = cells.empty();
  const auto focused = std::ranges::find_if(cells, &Widget::isFocused);
  const int focusedSave = focused == cells.end() ? 0 : static_cast<SaveItemLayout*>(*focused)->getData().get_id();
  const int place = focused == cells.end() ? 1 : static_cast<int>(focused - cells.begin());
  const float scrolled = timeline_->getScrolledPercent();
  timeline_->removeAllItems();
  const bool focusIsElsewhere = !isFirst && !findFocusedBeside(timeline_).empty();

  Widget* toFocus = nullptr;
  addLayout(timeline_, {0, 0, {}, {66, 288}});
  for (const Save& save : saves) {
    auto* cell = add(timeline_, SaveItemLayout::create(), {});
    cell->ShowDateLab(true);
    cell->setNewSave(&save == &saves.front() && !isEmptySlot(save));
    cell->setData(save);
    if (!isEmptySlot(save)) cell->addClickEventListener([this, cell](Widget*) { choose(cell->getData()); });
    if (!toFocus && save.get_id() == focusedSave) toFocus = cell;
  }
  addLayout(timeline_, {0, 0, {}, {66, 288}});
  timeline_->jumpToPercent(scrolled);
  if (focusIsElsewhere) return;
  // The focused save has gone, so the one now in its place is taken, or the last one. With the
  // focus on item 3 and 2 saves left, min(3, 2) gives item 2.
  if (!toFocus) toFocus = timeline_->getItem(std::min(place, lastSave));
  FocusManager::ChangeFocus(toFocus);
  if (FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_KEY) scrollIntoView(toFocus);
}

void SaveTimelineScene::choose(const Save& save) {
  if (chosen_) chosen_->removeFromParent();
  chosen_ = add(this, Node::create(), {});
  chosen_->setTag(save.get_id());
  showOptions(save);
}
