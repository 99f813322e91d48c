/*
 * Takes an update from the question to the installation. The service's reply is kept in reply_,
 * and the package's address, name and digest are read from it whenever they are needed. A package
 * is fetched under a temporary name, renamed, then checked, and the screens learn the outcome
 * through events. checkFileMd5 is the gate for announcing and installing, and it refuses until a
 * check has found an update. The sizes are atomic because the transfer writes them from its own
 * thread.
 */
#include "core/update/Updater.h"

#include <algorithm>

#include "Android/Device.h"
#include "Android/Packages.h"
#include "core/Global.h"
#include "core/events/Core.h"
#include "core/text/Encoding.h"
#include "core/text/Texts.h"
#include "core/threads/Timing.h"
#include "core/user/UserProfile.h"
#include "protocol/Send.h"

static constexpr char packagePrefix[] = "norvaclient2-";
/// The setting that tells which package was read and found right, also to later starts: reading it takes long.
static constexpr char rightPackage[] = "Updater_RightPackage";

Updater* Updater::getInstance() {
  static auto* instance = new Updater;
  return instance;
}

// --- Asking

void Updater::checkAndDownload() {
  if (checking_ || needUpdate_) return;
  ptc::updateinfo request;
  request.set_product(0);
  request.set_client_type(GetClientType());
  request.set_pid(Global::getChannelName());
  request.set_ver(std::to_string(Global::getVersionCode()));
  checking_ = true;
  ptc::send(requests_, request, [this](int code, const std::string&, const auto* reply) {
    checking_ = false;
    checked(code, reply);
    // Emitted after a failed question too, so listeners have to look at the flags or at
    // getCheckResponse.
    postToMainThread([] { emit(events::updater_event_checkfinish); });
  });
}

void Updater::checked(int code, const ptc::updateinfo::response* reply) {
  checkResult_ = code;
  // The flags stay as they were; after a first failure isChecked is still false, and a later
  // screen may ask again.
  if (code != 0) return;
  reply_ = *reply;
  if (reply->get_ret() != 0) return reset();
  checked_ = true;
  removeOldPackages();
  const auto& version = reply->get_ver();
  marketUpdate_ = version.get_store() == 1;
  // The same version is no update: 120 against 120 ends here, 120 against 121 goes on.
  if (!reply->has_ver() || Global::getVersionCode() >= version.get_latest().get_ver()) return;
  needUpdate_ = true;
  forceUpdate_ = version.get_latest().get_force_update() > 1;
  UserProfile::setPreVersionName(Global::getVersionName());  // tells the next version that it was updated
  // Without a network or on a mobile one nothing is fetched unasked; the package then waits for
  // startDownload.
  const int network = Global::getNetworkState();
  if (!marketUpdate_ && network != Global::NETWORK_NONE && network != Global::NETWORK_MOBILE) download();
}

int Updater::getCheckResponse(ptc::updateinfo::response& reply) const {
  reply = reply_;
  return checkResult_;
}

void Updater::reset() {
  requests_.end();
  if (running_) running_->stop();
  // This also ends a retry that goesOnSoon has planned, since that compares its transfer with
  // running_.
  running_.reset();
  reply_ = {};
  checking_ = checked_ = needUpdate_ = forceUpdate_ = false;
  total_ = downloaded_ = 0;
}

// --- The package

std::string Updater::packagePath() const {
  const auto& latest = reply_.get_ver().get_latest();
  // The file's name may be the same for all versions.
  const std::string version = latest.get_md5().empty() ? std::to_string(latest.get_ver()) : latest.get_md5();
  // The version becomes part of a path, so anything but hexadecimal digits, a slash for instance,
  // gives no path at all.
  if (!std::all_of(version.begin(), version.end(), [](unsigned char c) { return std::isxdigit(c); })) return "";
  std::string name = latest.get_url().substr(0, latest.get_url().find_first_of("?#"));
  // Without a slash rfind gives npos, and npos + 1 is 0, so nothing is erased.
  name.erase(0, name.rfind('/') + 1);
  const size_t dot = name.rfind('.');
  const std::string extension = dot == std::string::npos ? "" : name.substr(dot);
  // An address ending in app.apk?x=1, with version 57 and no digest, gives
  // norvaclient2-app.apk-57.apk.
  return GetTempDirtory() + packagePrefix + name + "-" + version + extension;
}

void Updater::removeOldPackages() const {
  const std::string wanted = packagePath();
  if (wanted.empty()) return;
  // A .tmp file of the wanted version has another name than the package, so it goes too.
  for (const std::string& file : files::list(GetTempDirtory()))
    if (file.starts_with(packagePrefix) && GetTempDirtory() + file != wanted) files::remove(GetTempDirtory() + file);
}

void Updater::startDownload() {
  if (!isDownloading()) download();
}

void Updater::download() {
  const bool finished = isDownloadFinish();
  LOG(INFO) << "ISDOWNING...." << (isDownloading() ? "TRUE" : "FALSE")
            << " DOWNLOAD FINISH=" << (finished ? "TRUE" : "FALSE");
  // isDownloading is false until bytes have been reported, so running_ is what keeps a second
  // transfer from starting.
  if (running_ && !finished) return;
  // A package from an earlier start needs no transfer, but listeners still get their event.
  if (checkFileMd5()) return announcePackage();
  const std::string path = packagePath();
  if (path.empty())
    return postToMainThread(
        [] { emit(events::updater_event_downloadfailed); });  // the caller may only begin to listen now
  // The new one may be as long as the one that was found right.
  UserProfile::SaveKeyValueStr(rightPackage, "");
  total_ = downloaded_ = 0;
  running_ = HttpFileDown::create(reply_.get_ver().get_latest().get_url(), path + ".tmp",
                                  [this](int code, const std::string& file) { downloadEnded(code, file); });
  running_->setProgressFunc([this](int total, int now, float fraction) {
    total_ = total;
    downloaded_ = now;
    LOG(INFO) << "Update: " << fraction;
  });
  running_->setResumable();
  onMobile_ = Global::getNetworkState() == Global::NETWORK_MOBILE;
  farthest_ = 0;
  running_->async();
}

bool Updater::goesOnSoon() {
  constexpr int64_t patience = 30'000, longestPause = 8'000;
  const int64_t now = Clock::milliseconds();
  // More bytes than at the last break start the patience and the pauses afresh. The time is that
  // of this break, not of the last byte.
  if (const int64_t arrived = running_->getArrived(); arrived > farthest_) {
    farthest_ = arrived;
    gotThereAt_ = now;
    pause_ = 1'000;
  }
  // A transfer that hasn't brought a single byte isn't tried again.
  if (farthest_ == 0 || now - gotThereAt_ >= patience) return false;
  // The due time is fixed here, before pause_ doubles below. The captured transfer tells whether a
  // reset or a newer download has taken its place.
  RepeatCallInMainThread([this, transfer = running_, next = now + pause_] {
    if (transfer != running_) return true;
    if (Clock::milliseconds() < next) return false;
    if (!onMobile_ && Global::getNetworkState() == Global::NETWORK_MOBILE) {  // there the user decides
      running_.reset();
      emit(events::updater_event_downloadfailed);
      return true;
    }
    transfer->async();
    return true;
  });
  pause_ = std::min(2 * pause_, longestPause);
  return true;
}

void Updater::downloadEnded(int code, const std::string& path) {
  // While a retry is planned running_ stays set, so isBusy holds. A failed write is given up at
  // once.
  if (code != 0 && code != HttpFileDown::WRITE_FAILED && goesOnSoon()) return;
  // Cleared before the events, since download returns early while a transfer is set.
  running_.reset();
  if (code != 0) return emit(events::updater_event_downloadfailed);
  if (!files::rename(path, packagePath()) || !checkFileMd5()) {
    total_ = downloaded_ = 0;  // nobody need read the wrong package again to learn that it isn't finished
    return postToMainThread([] { emit(events::updater_event_downloadfailed); });
  }
  announcePackage();
}

// With both sizes equal the progress is 1 and isDownloadFinish passes its first tests, even where
// no transfer ran.
void Updater::announcePackage() {
  // A transfer reports no sizes when the server doesn't say how long the file is.
  total_ = downloaded_ = static_cast<int>(files::size(packagePath()));
  emit(events::updater_event_downloadfinish);
}

bool Updater::isDownloadFinish() {
  // The sizes are compared first because the check may read the whole package. 0 of 0 doesn't
  // count as finished.
  return downloaded_ >= 1 && downloaded_ >= total_ && checkFileMd5();
}

float Updater::getDownloadProgress() const {
  // Read once, as the transfer may change it between the test and the division.
  const int total = total_;
  return total > 0 ? std::min(1.f, static_cast<float>(downloaded_) / static_cast<float>(total)) : 0;
}

bool Updater::checkFileMd5() {
  const std::string path = checked_ && needUpdate_ ? packagePath() : "";
  const int64_t size = path.empty() ? -1 : files::size(path);
  if (size < 0) return false;
  const std::string package = path + ' ' + std::to_string(size);
  // Path and size together stand for a package already read; another size means reading it again.
  if (UserProfile::getStrByKey(rightPackage) == package) return true;
  const std::string content = files::read(path).value_or("");
  std::string digest = reply_.get_ver().get_latest().get_md5();
  std::transform(digest.begin(), digest.end(), digest.begin(), [](unsigned char c) { return std::tolower(c); });
  // Without a digest from the service it is enough that the file is an Android package.
  const bool right = digest.empty() ? isAndroidPackage(content) : MD5(content) == digest;
  if (right) UserProfile::SaveKeyValueStr(rightPackage, package);
  return right;
}

void Updater::setup() {
  UserProfile::SaveKeyValueStr(rightPackage, "");  // what is installed is read anew
  if (!checkFileMd5()) return;
  LOG(INFO) << "dlpath=====" << packagePath();
  installLocationApk(packagePath());
}
