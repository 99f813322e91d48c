#include "core/Global.h"

#include <json/json.h>

#include <algorithm>

#include "Android/Device.h"
#include "core/entries/Lobby.h"
#include "core/events/Core.h"
#include "core/text/ResourceXml.h"
#include "core/user/ClientIdentity.h"
#include "net/http/HttpThread.h"
#include "protocol/Json.h"

void Global::init() {
  if (const auto build = readResourceXml("version/version.xml")) {
    for (const auto& [name, element] : *build) _BuildSettings[name] = element.data();
    if (_ChannelName.empty()) {
      setVersionInfo(build->get("versioncode", 0), getBuildSetting("versionname"), getBuildSetting("channelname"),
                     getBuildSetting("buildtime"));
      const float fps = build->get("ClientRenderFPS", 0.f);
      if (fps > 0) Director::getInstance().setFrameInterval(1 / fps);
    }
  }
  _DeviceID = CreateDeviceID();
  _NewDeviceID = CreateNewDeviceID();
  _DeviceName = GetDeviceModel();
  introduceClient();
}

void Global::setVersionInfo(int code, const std::string& name, const std::string& channel,
                            const std::string& buildTime) {
  _VersionCode = code;
  _VersionName = name;
  _ChannelName = channel;
  _BuildTime = buildTime;
}

std::string Global::getBuildSetting(const std::string& name) {
  const auto setting = _BuildSettings.find(name);
  return setting == _BuildSettings.end() ? "" : setting->second;
}

void Global::setNetworkState(int state) {
  _NetworkState = state;
  if (HttpThread::isRunning()) HttpThread::getInstance()->forgetConnections();  // they have ended with the old network
  screens::requestRunningGame();
  postToMainThread([] {
    screens::updateRegions([] {});
    emit(events::NetworkStateFlag);
  });
}

void Global::setGameState(int state) {
  LOG(INFO) << "Global::setGameState[" << state << "]";
  _GameState = state;
  postToMainThread([] { emit(events::GameStateFlag); });
}

void Global::setObserveState(int state) {
  LOG(INFO) << "Global::setOvserveState[" << state << "]";
  _ObserveState = state;
  postToMainThread([] { emit(events::ObserveStateFlag); });
}

void Global::SetSupportHevc() {
  const std::vector<std::string> decoders = OmxList;
  _SupportHevc =
      std::find_first_of(HevcOmxList.begin(), HevcOmxList.end(), decoders.begin(), decoders.end()) != HevcOmxList.end();
  LOG(INFO) << (_SupportHevc ? " _SupportHevc True" : "_SupportHevc false");
}

std::string Global::GetOdditionalInfo() {
  Json::Value info;
  info["scene"] = _ActionScene.get();
  return ptc::WEBPROTOCOL_JSON_TO_STRING(info);
}
