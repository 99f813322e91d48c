#include "input/virtual/StoredLayouts.h"

#include <json/json.h>

#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/KeyTables.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "net/http/HttpPost.h"
#include "protocol/Json.h"
#include "protocol/WebProtocol6.h"

namespace {

constexpr char downloadSlot[] = "layouts", uploadSlot[] = "layouts upload";

/// Where earlier versions kept their one layout.
std::string oldLayoutFile() {
  return files::writablePath() + "vgcCustom/custom1.json";
}

std::optional<std::vector<CustomConfig>> listFrom(const std::string& text) {
  Json::Value json;
  if (!ptc::parseJson(text, json) || !json.isObject() || !json["data"].isArray()) return std::nullopt;
  std::vector<CustomConfig> list;
  for (const Json::Value& entry : json["data"])
    if (entry.isObject() && !entry.empty()) list.push_back({entry.begin().name(), ptc::writeJson(*entry.begin())});
  return list;
}

}  // namespace

using Management = CustomVirtualGameControllerManagement;

Management* Management::getInstance() {
  static auto* instance = new Management;
  return instance;
}

std::string Management::getCurrentConfigName() const {
  return UserProfile::getCurrentVirtualGameControllerConfigName();
}

int Management::getConfigIndexByName(const std::string& name) const {
  const auto found = std::ranges::find(layouts_, name, &CustomConfig::name);
  return found == layouts_.end() ? -1 : static_cast<int>(found - layouts_.begin());
}

std::string Management::getConfigByName(const std::string& name) const {
  return layouts_.empty() ? getDefaultVGCConfig() : layouts_[std::max(getConfigIndexByName(name), 0)].text;
}

CustomConfig* Management::getCurrentCustomConfig() {
  const int index = getConfigIndexByName(getCurrentConfigName());
  return index < 0 ? nullptr : &layouts_[index];
}

bool Management::deleteConfigByName(const std::string& name) {
  return std::erase_if(layouts_, [name](const CustomConfig& layout) { return layout.name == name; }) > 0;
}

void Management::saveCurrent(const std::string& text) {
  if (layouts_.empty()) layouts_.push_back({tr("soft_controller_management_compatible_name"), ""});
  if (!getCurrentCustomConfig()) UserProfile::setCurrentVirtualGameControllerConfigName(layouts_.front().name);
  getCurrentCustomConfig()->text = text;
  postToWeb();
}

void Management::clear() {
  layouts_.clear();
  account_.reset();
  changedMeanwhile_ = false;
}

bool Management::isDownloaded() const {
  return account_ == MyUser::getAccountID();
}

void Management::updateFromWeb() {
  const auto read = [this](int code, const std::string&, const ptc::GetHandleSetting::response* reply) {
    if (code != 0 || reply->get_ret() != 0) {
      LOG(WARNING) << "something goes wrong ec:" << code;
    } else if (!reply->has_setting()) {
      take({});
    } else if (auto list = listFrom(reply->get_setting().get_setting())) {
      take(std::move(*list));
    }
  };
  ptc::send(clientRequests(), {Global::WEB_M_SETTING, Global::WEB_A_GET_HANDLE_SETTING}, ptc::GetHandleSetting(), read,
            downloadSlot);
}

void Management::take(std::vector<CustomConfig> downloaded) {
  const size_t known = downloaded.size();
  if (downloaded.empty()) {
    LOG(INFO) << "no VGCCustomConfig in server";
    const std::string name = tr("soft_controller_management_compatible_name");
    if (!isNameInConfig(name))
      downloaded.push_back({name, files::read(oldLayoutFile()).value_or(getDefaultVGCConfig())});
  }
  files::remove(oldLayoutFile());

  // What the user made while the list was on its way joins it.
  for (CustomConfig& made : std::exchange(layouts_, std::move(downloaded)))
    if (!isNameInConfig(made.name)) layouts_.push_back(std::move(made));
  account_ = MyUser::getAccountID();
  if (!getCurrentCustomConfig()) UserProfile::setCurrentVirtualGameControllerConfigName(layouts_.front().name);
  if (layouts_.size() > known) postToWeb();
  emit(events::VGC_MANAGEMENT_UPDATE_LIST);
}

void Management::updateDefaultConfig() {
  ptc::send(clientRequests(), {Global::WEB_M_SETTING, Global::WEB_A_GET_DEFAULT_HANDLE_SETTING},
            ptc::GetDefaultHandleSetting(), [this](int code, const std::string&, const auto* reply) {
              if (code == 0 && reply->get_ret() == 0 && ControllerLayout::parse(reply->get_data()))
                default_ = {"Default", reply->get_data()};
            });
}

Json::Value Management::mergeDifferentJson() const {
  Json::Value document;
  document["data"] = Json::arrayValue;
  for (const CustomConfig& layout : layouts_) {
    Json::Value entry;
    if (!ptc::parseJson(layout.text, entry[layout.name])) entry[layout.name] = Json::nullValue;
    document["data"].append(entry);
  }
  return document;
}

void Management::postToWeb() {
  if (!isDownloaded()) {
    LOG(WARNING) << "The layouts aren't uploaded: the service's own list hasn't come";
    return;
  }
  // One at a time, or an older list could arrive last.
  changedMeanwhile_ = clientRequests().isTaken(uploadSlot);
  if (changedMeanwhile_) return;

  const auto entry = std::make_shared<Lifetime::Id>();
  const auto done = [this, entry](int code, const std::string& body) {
    clientRequests().forget(*entry);
    if (code == 0)
      LOG(INFO) << "VGCCustomConfig post" << body;
    else
      LOG(INFO) << "something goes wrong ec:" << code << "respose" << body;
    if (changedMeanwhile_) postToWeb();
  };
  const std::string form = "logintoken=" + UrlEncode2(UserProfile::getLoginToken()) +
                           "&deviceid=" + UrlEncode2(UserProfile::getDeviceID()) +
                           "&setting=" + UrlEncode2(ptc::writeJson(mergeDifferentJson()));
  const auto upload = HttpPost::create(UserProfile::getWebURL() + "/api.php?m=setting&a=set_handle_setting", form, done,
                                       Global::HTTP_REQUEST_TIMEOUT);
  *entry = clientRequests().atEnd([upload] { upload->stop(); }, uploadSlot);
  upload->async();
}

std::optional<ControllerLayout> currentLayout() {
  return ControllerLayout::parse(storedLayouts().getConfigByName(storedLayouts().getCurrentConfigName()));
}

float controllerOpacity() {
  return currentLayout().value_or(ControllerLayout()).settings.opacityPercent;
}

void announceSavedLayout() {
  PopToast(tr(storedLayouts().isDownloaded() ? "game_vgc_save_success" : "game_vgc_save_local_only"));
}
