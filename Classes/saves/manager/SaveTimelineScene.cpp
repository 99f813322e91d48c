#include "saves/manager/SaveTimelineScene.h"

#include "pay/Look.h"
#include "saves/manager/SaveItemLayout.h"
#include "saves/manager/SaveSerialItemLayout.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/focus/FocusManager.h"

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
  saves.resize(std::max(saves.size(), fewestCells), emptySlot);

  timeline_->removeAllItems();
  addLayout(timeline_, {0, 0, {}, {66, 288}});
  for (const Save& save : saves) {
    auto* cell = add(timeline_, SaveItemLayout::create(), {});
    cell->ShowDateLab(true);
    cell->setNewSave(&save == &saves.front() && !isEmptySlot(save));
    cell->setData(save);
    if (!isEmptySlot(save)) cell->addClickEventListener([this, cell](Widget*) { choose(cell->getData()); });
  }
  addLayout(timeline_, {0, 0, {}, {66, 288}});
  timeline_->jumpToPercent(0);
  FocusManager::ChangeFocus(timeline_->getItem(1));
}

void SaveTimelineScene::choose(const Save& save) {
  if (chosen_) chosen_->removeFromParent();
  chosen_ = add(this, Node::create(), {});
  chosen_->setTag(save.get_id());
  showOptions(save);
}
