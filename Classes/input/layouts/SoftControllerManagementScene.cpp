/*
 * Puts a layer on the screen that lists the stored controller layouts beside a picture of the
 * current one. init() only builds the controls; onEnter() then takes up the current layout.
 * Choosing a row, deleting a layout and naming one end in use(), which records the name, ticks it,
 * redraws the picture and posts the store to the web.
 */
#include "input/layouts/SoftControllerManagementScene.h"

#include "core/NumberedActions.h"
#include "core/Utils.h"
#include "core/entries/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "input/editor/VirtualGameControllerCustomScene.h"
#include "input/layouts/CustomVGCDialog.h"
#include "input/layouts/LayoutList.h"
#include "input/layouts/VGCThumbnail.h"
#include "input/virtual/StoredLayouts.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/hints/JoystickTipsWidget.h"

bool SoftControllerManagementScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  addChild(make<SCFLayer>());
  return true;
}

bool SCFLayer::init() {
  if (!Layer::init()) return false;
  addScreenTitle(this, tr("soft_controller_management_title"), 42, colors::title, 1000);
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});

  const auto choose = [this](const std::string& name) { use(name); };
  LayoutList::Listener listener{choose, [this] { askForName(false); }, {}};
  if (hasMembershipScreens()) listener.buyMembership = [] { screens::openBuyVip(); };
  list_ = add(this, make<LayoutList>(Size{465, 75}, listener), {107.5f, 922, anchor::topLeft, {485, 733}});

  ImageView* panel = addNineSlice(this, "rechargeitem_bk.png", {607, 922, anchor::topLeft, {1188, 809}});
  addButton(panel, plainButton, tr("soft_controller_management_delete"), {169, 77}, [=, this] {
    // The neighbour's name goes to choose, so the deleted layout doesn't stay the current one.
    if (list_->checkMembership()) list_->askToDelete(choose);
  });
  addButton(panel, plainButton, tr("soft_controller_management_rename"), {594, 77}, [this] { askForName(true); });
  addButton(panel, plainButton, tr("soft_controller_management_edit"), {1019, 77},
            [] { openScreen<VirtualGameControllerCustomScene>(); });
  thumbnail_ = add(this, VGCThumbnail::create(), {657, 872, anchor::topLeft, {1088, 612}});
  // The event carries no name, so the current one is read anew. use() is left out, as this must
  // neither set the name again nor post to the web.
  on(this, events::VGC_MANAGEMENT_UPDATE_LIST, [this] {
    list_->select(storedLayouts().getCurrentConfigName());
    showThumbnail();
  });
  return true;
}

void SCFLayer::onEnter() {
  Layer::onEnter();
  use(storedLayouts().getCurrentConfigName());
}

void SCFLayer::use(const std::string& name) {
  // showThumbnail() asks the store for the current name instead of taking this one, so the profile
  // is set first.
  UserProfile::setCurrentVirtualGameControllerConfigName(name);
  list_->select(name);
  showThumbnail();
  storedLayouts().postToWeb();
}

void SCFLayer::showThumbnail() {
  thumbnail_->loadJsonConfig(storedLayouts().getConfigByName(storedLayouts().getCurrentConfigName()));
}

void SCFLayer::askForName(bool rename) {
  using Purpose = CustomVGCDialog::Purpose;
  make<CustomVGCDialog>(
      rename ? Purpose::rename : Purpose::create, [this](const std::string& name) { use(name); }, list_->selected())
      ->ownedBy(this)
      ->show();
}
