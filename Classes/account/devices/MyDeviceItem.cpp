/*
 * Draws one device of the account as a row and lets the user rename or unbind it through a menu
 * that slides into the row. A click goes from MyDeviceItem to the Popup, which opens the rename
 * dialog or asks before it unbinds. The rows aren't changed in place: an event has the list loaded
 * anew.
 */
#include "account/devices/MyDeviceItem.h"

#include <climits>

#include "Android/Toast.h"
#include "account/devices/MyDeviceRenameAliasDialog.h"
#include "core/Global.h"
#include "core/entries/Account.h"
#include "core/entries/Input.h"
#include "core/events/Account.h"
#include "core/text/Dates.h"
#include "core/text/NorvaLanguage.h"
#include "ui/ServerRequest.h"
#include "ui/controls/LabelFadeout.h"
#include "ui/dialog/DialogMessage.h"

namespace {

constexpr Size rowSize{1670, 118};
constexpr float y = rowSize.height / 2;

bool isThisDevice(const MyDeviceItem::Device& device) {
  return device.get_id() == Global::getDeviceRecordID();
}

}  // namespace

bool MyDeviceItem::init() {
  if (!Tile::init()) return false;
  setContentSize(rowSize);
  ImageView* light =
      addNineSlice(this, "adv_set_item_bk.png", {835, y, anchor::center, {1670, 185}}, Rect{36, 36, 25, 25});
  if (isThisDevice(device_)) addPicture(this, "speed_select_server.png", {105, y});
  // A device without a name gets a general label, while the rename dialog still starts from the
  // empty name.
  addText(this, device_.get_name().empty() ? tr("mydevice_my_device") : device_.get_name(), 36,
          {145, y, anchor::left, {320, 118}}, Color::white, HorizontalAlignment::left);
  add(this, LabelFadeout::create(), {540, 0, anchor::bottomLeft, {320, 118}})->setString(device_.get_client_type());
  addText(this, LongTime2YMDHM(device_.get_last_login_time()), 36, {970, y, anchor::left});
  addPicture(this, "speed_operator.png", {1510, y});
  if (divider_) addPicture(this, "gamedetail_rank_line.png", {835, 1, anchor::center, {1505, 2}});
  // The light is 185 high and the row 118, so it reaches 33.5 beyond the row above and below. The
  // row must therefore lie over its neighbours while pressed, and it stays there while its menu is
  // open.
  setLook([this, light](bool pressed) {
    light->setVisible(pressed);
    setLocalZOrder(pressed || RowPopup::in(this) ? INT_MAX : 0);
  });
  addClickEventListener([this](Widget*) { openMenu(); });
  return true;
}

void MyDeviceItem::openMenu() {
  // The popup keeps a reference to device_, so it must not outlive this row.
  make<MyDevice::Popup>(device_)->slideInto(this);
  // Follows the sliding in, because the row's look depends on whether a popup lies in it.
  onPressStateChangedToNormal();
}

namespace MyDevice {

bool Popup::init() {
  if (!RowPopup::init()) return false;
  addChoice(tr("mydevice_alias"), 205, [this] {
    make<MyDeviceRenameAliasDialog>(nullptr, device_.get_id(), device_.get_name())->ownedBy(this)->show();
  });
  addChoice(tr("mydevice_unbind"), 205, [this] { askToUnbind(); });
  return true;
}

void Popup::askToUnbind() {
  // Unbinding the device in use has a question of its own, since it ends in a new login.
  askUser(
      aboveAll(this),
      isThisDevice(device_) ? tr("mydevice_sure_to_unbind_current_question") : tr("mydevice_sure_to_unbind_question"),
      {{tr("mydevice_cancel_bind")}, {tr("mydevice_sure_to_unbind"), [this] { unbind(); }}});
}

void Popup::unbind() {
  if (screens::refusesPress()) return;
  ptc::device_unbind request;
  request.set_unbinddeviceid(device_.get_id());
  // Whether this is the device in use is worked out now and stored by value, so the reply needs
  // neither the popup nor the row's device.
  const auto unbound = [signsOut = isThisDevice(device_)](const ptc::device_unbind::response&) {
    PopToast(tr("mydevice_sure_to_unbind_success"));
    signsOut ? screens::openLogin(false) : emit(events::MYDEVICESCENE_UPDATE_DEVICELIST);
  };
  // The failure is silent on the request's side, which leaves it to the function below to choose
  // what the user reads.
  askServer(this, request, unbound, FAILURE_SILENT, [](const ServerFailure& failure) {
    // Without an answer only the list knows. Whoever reads of a failure unbinds the next device.
    if (failure.code == 0 && !failureText(failure).empty()) PopToast(tr("mydevice_sure_to_unbind_failure"));
    emit(events::MYDEVICESCENE_UPDATE_DEVICELIST);
  });
}

}  // namespace MyDevice
