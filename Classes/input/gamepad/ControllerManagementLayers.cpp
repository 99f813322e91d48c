/*
 * Builds the two faces of the gamepad screen: four places with a button for the ordering dialog,
 * and a notice that leads to the phone helper. Both offer takeFocus(), which the scene calls when
 * it shows one of them. Refreshing the places also moves a focus that has lost its target.
 */
#include "input/gamepad/ControllerManagementLayers.h"

#include "Android/Apps.h"
#include "core/Analytics.h"
#include "core/NumberedActions.h"
#include "core/text/NorvaLanguage.h"
#include "input/gamepad/ControlleManagementDialog.h"
#include "input/gamepad/ControllerManagementItem.h"
#include "input/phone/HelperScene.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

bool ControllerManagementLayer::init() {
  if (!Layer::init()) return false;
  // The size is read before the new item is pushed, so the corners get positions 0 to 3, left to
  // right and top row first.
  for (const Point corner : {Point{520, 620}, {1000, 620}, {520, 315}, {1000, 315}})
    items_.push_back(add(this, make<ControllerManagementItem>(static_cast<int>(items_.size())),
                         {corner.x, corner.y, anchor::bottomLeft}));
  addText(this, tr("controller_management_advanced_tip"), 30, {960, 900});
  const std::string title = tr("controller_management_dialog_title");
  addButton(this, plainButton, title, {960, 80, anchor::bottom, dialogButtonSize(title)},
            [this] { make<ControlleManagementDialog>(getParent())->show(); });
  NorvaAnalytics(40);
  return true;
}

void ControllerManagementLayer::refresh() {
  // Looked up before the refresh, because an item whose place is empty gives up its focus there.
  const auto focused = std::ranges::find_if(items_, &Widget::isFocused);
  for (ControllerManagementItem* item : items_) item->refresh();
  if (focused != items_.end() && !(*focused)->isFocusEnabled()) takeFocus();
}

void ControllerManagementLayer::takeFocus() {
  // With all places empty nothing is found and the focus stays as it is.
  const auto first = std::ranges::find_if(items_, &Widget::isFocusEnabled);
  if (first != items_.end()) FocusManager::ChangeFocus(*first);
}

bool ControllerManagementNullLayer::init() {
  if (!Layer::init()) return false;
  addPicture(this, "image/list_empty_img.png", {960, 421, anchor::bottom});
  addText(this, tr("controller_management_not_detected"), 42, {960, 370, anchor::bottom});
  addText(this, tr("controller_management_not_detected_tip"), 36, {960, 270, anchor::bottom}, {200, 200, 200});
  const std::string title = tr("controller_management_none");
  usePhone_ = addButton(this, plainButton, title, {960, 110, anchor::bottom, dialogButtonSize(title)}, [] {
    AnalyticsEvent("JoyStickManagerNoGamePadToHelper");
    openScreen<HelperScene>();
  });
  return true;
}

void ControllerManagementNullLayer::takeFocus() {
  FocusManager::ChangeFocus(usePhone_);
}
