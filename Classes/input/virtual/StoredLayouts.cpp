/*
 * Keeps the user's layouts in memory and brings them in line with the service's list and a file on
 * the device. A change goes through postToWeb: it is written to the file, the service's list is
 * downloaded, take merges the two, and upload sends the whole result if it differs from what the
 * service has. layouts_ is the present list and synced_ the last one known to be at the service;
 * their difference is what still has to be sent. The request slots show whether a transfer is
 * under way, and changedMeanwhile_ makes a change during an upload start another round.
 */
#include "input/virtual/StoredLayouts.h"

#include <json/json.h>

#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/KeyTables.h"
#include "core/text/Dates.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/SignOut.h"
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

/// What the service doesn't have yet.
std::string unsyncedFile(int account) {
  return files::writablePath() + "vgcUnsynced/" + std::to_string(account) + ".json";
}

// Gives an array of objects with one member each, such as {"data":[{"A":{}},{"B":{}}]}, which
// keeps the order of the list and allows namesakes.
Json::Value documentOf(const std::vector<CustomConfig>& layouts) {
  Json::Value document;
  document["data"] = Json::arrayValue;
  for (const CustomConfig& layout : layouts) {
    Json::Value entry;
    // A text that can't be parsed becomes null, so its name at least stays in the list.
    if (!ptc::parseJson(layout.text, entry[layout.name])) entry[layout.name] = Json::nullValue;
    document["data"].append(entry);
  }
  return document;
}

// Nothing means that the text is no list; an empty vector means a list without layouts.
// updateFromWeb treats the two differently.
std::optional<std::vector<CustomConfig>> listFrom(const std::string& text) {
  Json::Value json;
  if (!ptc::parseJson(text, json) || !json.isObject() || !json["data"].isArray()) return std::nullopt;
  std::vector<CustomConfig> list;
  for (const Json::Value& entry : json["data"])
    if (entry.isObject() && !entry.empty()) list.push_back({entry.begin().name(), ptc::writeJson(*entry.begin())});
  return list;
}

/// Written as the service gives them back.
std::vector<CustomConfig> asStored(const std::vector<CustomConfig>& layouts) {
  // The way through JSON evens out spacing and the order of keys, so two texts with the same
  // content compare equal.
  return listFrom(ptc::writeJson(documentOf(layouts))).value_or(layouts);
}

std::vector<CustomConfig> readUnsynced(int account) {
  // A missing file reads as empty text, which is no list, and so ends as an empty vector.
  return listFrom(files::read(unsyncedFile(account)).value_or("")).value_or(std::vector<CustomConfig>());
}

bool writeUnsynced(int account, const std::vector<CustomConfig>& layouts) {
  const std::string path = unsyncedFile(account);
  // With nothing left to keep, the file goes. That there was none counts as success too.
  if (layouts.empty()) return files::remove(path) || !files::exists(path);
  return files::createFolder(files::writablePath() + "vgcUnsynced") &&
         files::write(path, ptc::writeJson(documentOf(layouts)));
}

/// The account may have signed out since. What stayed here would undo at its next login what it edits elsewhere.
void forgetUploaded(int account, const std::vector<CustomConfig>& layouts) {
  const std::vector<CustomConfig> uploaded = asStored(layouts);
  std::vector<CustomConfig> left = readUnsynced(account);
  // Name and text must both match: a layout that was changed again during the upload stays in the
  // file.
  std::erase_if(left, [&](const CustomConfig& layout) { return std::ranges::count(uploaded, layout) > 0; });
  writeUnsynced(account, left);
}

}  // namespace

using Management = CustomVirtualGameControllerManagement;

Management* Management::getInstance() {
  static auto* instance = new Management;
  return instance;
}

std::vector<CustomConfig>& Management::getConfig() {
  // A change of account is noticed here, at the next use of the list. synced_ is empty after
  // clear, so all that is read from the file counts as not yet sent.
  if (const int account = MyUser::getAccountID(); account_ != account) {
    clear();
    loginRequests().atEnd([this] { clear(); });
    account_ = account;
    layouts_ = readUnsynced(account);
  }
  return layouts_;
}

std::string Management::getCurrentConfigName() const {
  return UserProfile::getCurrentVirtualGameControllerConfigName();
}

int Management::getConfigIndexByName(const std::string& name) {
  // getConfig has to run before layouts_ is looked at, as it may fill it for another account.
  const auto found = std::ranges::find(getConfig(), name, &CustomConfig::name);
  return found == layouts_.end() ? -1 : static_cast<int>(found - layouts_.begin());
}

std::string Management::getConfigByName(const std::string& name) {
  // An unknown name gives -1, which becomes 0, the first layout.
  return getConfig().empty() ? getDefaultVGCConfig() : layouts_[std::max(getConfigIndexByName(name), 0)].text;
}

CustomConfig* Management::getCurrentCustomConfig() {
  const int index = getConfigIndexByName(getCurrentConfigName());
  // Points into layouts_, so adding or removing a layout makes it invalid.
  return index < 0 ? nullptr : &layouts_[index];
}

std::string Management::nameOfNew(std::string name) {
  return isDownloaded() && !isNameInConfig(name) ? name : freeName(name);
}

std::string Management::freeName(std::string name) {
  // A list that hasn't come may hold the last one that was named here. A date, too, would have no room where it shows.
  const int64_t now = Clock::unixTime();
  const std::string addition = isDownloaded() ? " (2)" : sf(" %s:%02d", LongTime2HM(now), static_cast<int>(now % 60));
  // Adds at least once, and again while the result is taken: with "A" and "A (2)" in the list, "A"
  // becomes "A (2) (2)".
  do name += addition;
  while (isNameInConfig(name));
  return name;
}

bool Management::deleteConfigByName(const std::string& name) {
  return std::erase_if(getConfig(), [name](const CustomConfig& layout) { return layout.name == name; }) > 0;
}

void Management::saveCurrent(const std::string& text) {
  const CustomConfig* current = getCurrentCustomConfig();
  // Another device may have deleted it, or this version can't read it, and has shown the default one.
  if (!current || (!current->text.empty() && !ControllerLayout::parse(current->text))) {
    const std::string used = getCurrentConfigName();
    const std::string name = nameOfNew(used.empty() ? tr("soft_controller_management_compatible_name") : used);
    layouts_.push_back({name, ""});
    // Must come before the lookup below, which finds the new entry by this name. The earlier
    // pointer can't be used, since push_back may have moved the list.
    UserProfile::setCurrentVirtualGameControllerConfigName(name);
  }
  getCurrentCustomConfig()->text = text;
  postToWeb();
}

void Management::clear() {
  layouts_.clear();
  synced_.clear();
  tell_ = nullptr;
  account_.reset();
  isDownloaded_ = changedMeanwhile_ = false;
}

bool Management::isDownloaded() const {
  return isDownloaded_ && account_ == MyUser::getAccountID();
}

void Management::updateFromWeb() {
  const auto read = [this](int code, const std::string&, const ptc::GetHandleSetting::response* reply) {
    // A failure leaves the list as it was, and reply is looked at only when code is 0.
    if (code != 0 || reply->get_ret() != 0) {
      LOG(WARNING) << "something goes wrong ec:" << code;
    } else if (!reply->has_setting()) {
      // No setting counts as an empty list, for which merge makes a first layout.
      take({});
    } else if (auto list = listFrom(reply->get_setting().get_setting())) {
      take(std::move(*list));
    } else if (Json::Value json;
               !unsynced().empty() && (!ptc::parseJson(reply->get_setting().get_setting(), json) || !json.isObject())) {
      take({});  // nobody can read what is there: the user's next change replaces it
    }
    // Comes after take: if that has begun an upload, whenKept stores the callback again until it
    // ends.
    tellWhereKept();
  };
  ptc::send(loginRequests(), ptc::GetHandleSetting(), read, downloadSlot);
}

void Management::take(std::vector<CustomConfig> downloaded) {
  // The first list is merged even if it is empty, since only merge sets isDownloaded_. Later ones
  // are skipped when they bring nothing new.
  if (!isDownloaded() || downloaded != asStored(synced_)) merge(std::move(downloaded));
  layouts_ == synced_ ? keepUnsynced() : upload();
}

/// What was changed here since the last list joins this one.
void Management::merge(std::vector<CustomConfig> downloaded) {
  if (downloaded.empty()) synced_.clear();  // the service has none of them
  // Has to be taken before synced_ and layouts_ are replaced below.
  std::vector<CustomConfig> changed = unsynced();
  const auto isDeletedHere = [this](const CustomConfig& layout) {
    // Gone here but known from the last list. With A and B in synced_, only A here, and A, B and C
    // downloaded, B is dropped and C joins.
    return !isNameInConfig(layout.name) && std::ranges::count(synced_, layout.name, &CustomConfig::name) > 0;
  };
  std::vector<CustomConfig> merged = downloaded;
  std::erase_if(merged, isDeletedHere);
  if (merged.empty()) merged = downloaded;  // one must stay
  if (merged.empty()) {
    LOG(INFO) << "no VGCCustomConfig in server";
    const std::string name = tr("soft_controller_management_compatible_name");
    // If the name is taken here, that layout is among the changed ones and joins below.
    if (!isNameInConfig(name)) merged.push_back({name, files::read(oldLayoutFile()).value_or(getDefaultVGCConfig())});
  }
  files::remove(oldLayoutFile());

  const std::vector<CustomConfig> before = std::exchange(synced_, std::move(downloaded));
  layouts_ = std::move(merged);
  for (CustomConfig& made : changed) {
    const int namesake = getConfigIndexByName(made.name);
    // Two devices have made one of the same name, which new ones are offered.
    const bool isAnother = namesake >= 0 && isDownloaded() &&
                           !std::ranges::count(before, made.name, &CustomConfig::name) &&
                           asStored({made}) != asStored({layouts_[namesake]});
    // Before the first list has come, a namesake is taken for an older state of the same layout
    // and gets the local text. Afterwards a name that the last list didn't have, with different
    // content, is a separate layout: the local one is renamed and the downloaded one keeps its
    // name.
    if (isAnother) {
      const std::string name = freeName(made.name);
      // The device goes on using its own layout, not the namesake from elsewhere.
      if (getCurrentConfigName() == made.name) UserProfile::setCurrentVirtualGameControllerConfigName(name);
      made.name = name;
    }
    namesake < 0 || isAnother ? layouts_.push_back(std::move(made)) : std::swap(layouts_[namesake].text, made.text);
  }
  // Only after the loop, which asks whether an earlier list had come.
  isDownloaded_ = true;
  // The list has a first element here: when the service has none, either the layout made above or
  // the local ones fill it.
  if (!getCurrentCustomConfig()) UserProfile::setCurrentVirtualGameControllerConfigName(layouts_.front().name);
  emit(events::VGC_MANAGEMENT_UPDATE_LIST);
}

void Management::updateDefaultConfig() {
  ptc::send(clientRequests(), ptc::GetDefaultHandleSetting(), [this](int code, const std::string&, const auto* reply) {
    if (code == 0 && reply->get_ret() == 0 && ControllerLayout::parse(reply->get_data()))
      default_ = {"Default", reply->get_data()};
  });
}

Json::Value Management::mergeDifferentJson() {
  return documentOf(getConfig());
}

// Finds new and altered layouts. A deletion doesn't show here, which is why take compares the
// whole lists.
std::vector<CustomConfig> Management::unsynced() {
  std::vector<CustomConfig> changed;
  std::ranges::copy_if(getConfig(), std::back_inserter(changed), [this](const CustomConfig& layout) {
    return std::ranges::find(synced_, layout) == synced_.end();
  });
  return changed;
}

void Management::keepUnsynced() {
  isKept_ = writeUnsynced(MyUser::getAccountID(), unsynced());
}

// Answers at once when no transfer is under way. There is room for one waiting callback, and a
// later one replaces it.
void Management::whenKept(std::function<void(Kept)> tell) {
  if (clientRequests().isTaken(uploadSlot) || loginRequests().isTaken(downloadSlot))
    tell_ = std::move(tell);
  else
    tell(unsynced().empty() ? Kept::byTheService : isKept_ ? Kept::onTheDevice : Kept::untilTheEnd);
}

void Management::tellWhereKept() {
  // Emptied first, because whenKept may store the callback again.
  if (const auto tell = std::exchange(tell_, nullptr)) whenKept(tell);
}

void Management::uploaded(const std::vector<CustomConfig>& list, bool accepted) {
  // Takes the list as it was sent, not layouts_, which may have changed since.
  if (accepted) synced_ = list;
  // Returns without telling, so a waiting callback is answered after the next round.
  if (std::exchange(changedMeanwhile_, false) && layouts_ != synced_) return postToWeb();
  keepUnsynced();
  tellWhereKept();
}

void Management::postToWeb() {
  // Written first, so that the change outlasts a failed download or upload.
  keepUnsynced();
  if (!waitsForUpload()) updateFromWeb();  // another device may have changed the list since
}

/// One at a time, or an older list could arrive last.
bool Management::waitsForUpload() {
  // The assignment is meant: it notes the change, and uploaded starts again once the slot is free.
  return changedMeanwhile_ = clientRequests().isTaken(uploadSlot);
}

void Management::upload() {
  keepUnsynced();
  if (waitsForUpload()) return;
  // Shared, because done needs the id that is known only after done has been made.
  const auto entry = std::make_shared<Lifetime::Id>();
  const auto done = [this, entry, list = layouts_, account = account_](int code, const std::string& body) {
    // Frees the slot before anything below asks whether an upload is under way.
    clientRequests().forget(*entry);
    if (code == 0)
      LOG(INFO) << "VGCCustomConfig post" << body;
    else
      LOG(INFO) << "something goes wrong ec:" << code << "respose" << body;
    ptc::GetHandleSetting::response reply;
    const bool isAccepted = code == 0 && reply.from_json(body) && reply.get_ret() == 0;
    // Uses the account that sent the list, which may no longer be the present one.
    if (isAccepted) forgetUploaded(*account, list);
    if (!isDownloaded()) return;
    if (account == account_)
      uploaded(list, isAccepted);
    else if (changedMeanwhile_)  // by the next account
      postToWeb();
  };
  const std::string form = "logintoken=" + UrlEncode2(UserProfile::getLoginToken()) +
                           "&deviceid=" + UrlEncode2(UserProfile::getDeviceID()) +
                           "&setting=" + UrlEncode2(ptc::writeJson(mergeDifferentJson()));
  const auto upload = HttpPost::create(UserProfile::getWebURL() + "/api.php?m=setting&a=set_handle_setting", form, done,
                                       Global::HTTP_REQUEST_TIMEOUT);
  *entry = clientRequests().atEnd([upload] { upload->stop(); }, uploadSlot);
  // Starts only now that entry holds the id that done gives back.
  upload->async();
}

// Empty only if the default layout can't be parsed either.
std::optional<ControllerLayout> layoutNamed(const std::string& name) {
  if (auto layout = ControllerLayout::parse(storedLayouts().getConfigByName(name))) return layout;
  LOG(WARNING) << "Not a controller layout: " << name;
  return ControllerLayout::parse(getDefaultVGCConfig());
}

std::optional<ControllerLayout> currentLayout() {
  return layoutNamed(storedLayouts().getCurrentConfigName());
}

float controllerOpacity() {
  return currentLayout().value_or(ControllerLayout()).settings.opacityPercent;
}

void announceSavedLayout() {
  storedLayouts().whenKept([](Management::Kept kept) {
    PopToast(tr(kept == Management::Kept::byTheService  ? "game_vgc_save_success"
                : kept == Management::Kept::onTheDevice ? "game_vgc_save_unsynced"
                                                        : "game_vgc_save_local_only"));
  });
}
