/*
 * Builds the request that describes this device, and stores the lobby address from its answer.
 * Device texts are URL-encoded before they are set.
 */
#include "core/user/DeviceRequest.h"

#include "Android/Device.h"
#include "core/Global.h"
#include "core/Screens.h"
#include "core/text/Encoding.h"

ptc::get_device_info deviceRequest() {
  ptc::get_device_info request;
  request.set_pid(Global::getChannelName());
  request.set_ver(Global::getVersionCode());
  request.set_model(UrlEncode(GetDeviceModel()));
  request.set_product(UrlEncode(GetDeviceProduct()));
  request.set_type(UrlEncode(GetDeviceType()));
  request.set_nls(1);
  request.set_controller(17);
  // Nickname and account are left out when empty, not sent as empty fields.
  if (!singleGameStart.nickname.empty()) request.set_nickname(UrlEncode(singleGameStart.nickname));
  if (!singleGameStart.account.empty()) request.set_paccount(UrlEncode(singleGameStart.account));
  return request;
}

void takeLobbyAddress(const ptc::get_device_info::response::user_info& info) {
  // Without a host the old address and port both stay, so they still belong together.
  if (info.get_nls().get_host().empty()) return;
  Global::setNLSAddress(info.get_nls().get_host());
  Global::setNLSPort(info.get_nls().get_port());
}
