/*
 * Lists the devices of the account, the latest login first. The scene holds one layer, which lays
 * out the column titles and the list, then asks the service for the devices; fill() turns the
 * reply into rows. An event from the rows' menus or dialogs runs the same request again, and the
 * rows are then built anew.
 */
#include "account/devices/MyDeviceScene.h"

#include "account/devices/MyDeviceItem.h"
#include "core/Analytics.h"
#include "core/events/Account.h"
#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/ServerRequest.h"
#include "ui/WhenShown.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"

namespace {

void fill(ListView* list, std::vector<MyDeviceItem::Device> devices) {
  constexpr size_t mostShown = 10;
  // Stable, so devices with the same time keep the order of the reply.
  std::ranges::stable_sort(devices, std::greater(), [](const auto& device) { return device.get_last_login_time(); });
  // The minimum matters: resizing three devices to ten would add seven empty rows.
  devices.resize(std::min(devices.size(), mostShown));

  const auto addSpacer = [list] { addPicture(list, "general_empty.png", {0, 0, {}, {5, 5}}); };
  list->removeAllItems();
  addSpacer();
  // Comparing addresses finds the last device, which gets no divider. This works because the loop
  // takes references and not copies.
  for (const auto& device : devices) list->pushBackItem(make<MyDeviceItem>(device, &device != &devices.back()));
  addSpacer();
  // Item 0 is the spacer, so the first device is item 1. Without devices that would be the second
  // spacer.
  if (!devices.empty()) FocusManager::ChangeFocus(list->getItem(1));
  list->jumpToTop();
}

}  // namespace

bool MyDeviceScene::init() {
  constexpr int devicesShown = 42;
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  addChild(make<MyDeviceLayer>());
  NorvaAnalytics(devicesShown);
  return true;
}

bool MyDeviceLayer::init() {
  if (!Layer::init()) return false;
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});
  addScreenTitle(this, tr("mydevice_name"), 41, Color::white, 995);
  addText(this, tr("mydevice_alias_name"), 36, {270, 905, anchor::left});
  addText(this, tr("mydevice_device_name"), 36, {665, 905, anchor::left});
  addText(this, tr("mydevice_last_login"), 36, {1095, 905, anchor::left});
  addNineSlice(this, "advset_item_bk.png", {160, 150, anchor::bottomLeft, {1600, 710}});
  list_ = add(this, ListView::create(), {125, 150, anchor::bottomLeft, {1670, 710}});
  on(lifetime(), events::MYDEVICESCENE_UPDATE_DEVICELIST, [this] { whenShown(this, "load", [this] { load(); }); });
  // Comes last, because the reply fills list_.
  load();
  return true;
}

void MyDeviceLayer::load() {
  askServer(
      this, ptc::device_list(), [this](const auto& reply) { fill(list_, reply.get_devices()); }, FAILURE_ON_PAGE);
}
