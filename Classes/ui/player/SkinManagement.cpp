/*
 * Fetches the user's skins, reports the chosen one, and swaps the sprite frames of the skin on
 * show. A load runs in a fixed chain: picture, then plist, then takeSheet(), which drops the last
 * skin's frames and adds the new ones. The names of the added frames and a running load number are
 * shared by these steps, so that a late download can be told from the latest one.
 */
#include "ui/player/SkinManagement.h"

#include "core/user/SignOut.h"
#include "graphics/SpriteSheet.h"
#include "net/NetImageCache.h"
#include "ui/ServerRequest.h"
#include "ui/WhenShown.h"

static Node* orScreen(Node* owner) {
  return owner ? owner : Director::getInstance().getRunningVirtualScene();
}

SkinManagement* SkinManagement::getInstance() {
  static SkinManagement instance;
  return &instance;
}

void SkinManagement::getUserSkin(std::function<void(const ptc::GetUserSkin::response&)> done, Node* owner) {
  owner = orScreen(owner);
  const auto take = [owner, done = std::move(done)](const ptc::GetUserSkin::response& reply) {
    // The reply is copied into the function, so that it doesn't depend on the reference it came
    // by.
    whenShown(owner, "skins", [done, reply = ptc::GetUserSkin::response(reply)] { done(reply); });
  };
  askServer(owner, ptc::GetUserSkin(), take, FAILURE_MESSAGE);
}

void SkinManagement::reportUserSkin(const std::string& skinId, std::function<void()> done,
                                    std::function<void()> failed) {
  ptc::ReportUserSelectedSkin request;
  request.set_skin_id(skinId);
  const auto take = [done = std::move(done), failed = std::move(failed)](
                        int code, const std::string&, const ptc::ReportUserSelectedSkin::response* reply) {
    // No reply and a reply with a code other than 0 are the same failure: the user is told first,
    // then the caller.
    if (!reply || reply->get_ret() != 0) {
      toastFailure(serverRequest::endOf(code, reply));
      if (failed) failed();
      return;
    }
    if (done) done();
    LOG(INFO) << "report skin:" << reply->get_msg();
  };
  ptc::send(loginRequests(), request, take);
}

void SkinManagement::loadSpriteFrame(const ptc::skin& skin, std::function<void(const ptc::skin&)> done, Node* owner) {
  // An earlier load still under way goes on then, since the number isn't raised.
  if (skin.get_pic_url().empty() || skin.get_plist_url().empty()) return;
  owner = orScreen(owner);
  constexpr float patience = 10;  // a download may take any time
  const auto finish = serverRequest::wait(owner, Director::getInstance().getRunningScene(), patience);
  const auto fetch = [owner, finish](const std::string& url, std::function<void(const std::string& path)> then) {
    NetImageCache::getInstance()->DownloadFile(
        owner->lifetime(), url,
        [finish, then](int code, const std::string& path) { code == 0 ? then(path) : finish(); });
  };
  // Load 1 finds latestLoad_ at 2 once a second load has begun, and its files are then not taken.
  const int load = ++latestLoad_;
  fetch(skin.get_pic_url(), [=, this](const std::string& picture) {
    fetch(skin.get_plist_url(), [=, this](const std::string& plist) {
      finish();
      if (load == latestLoad_ && takeSheet(plist, picture) && done) done(skin);
    });
  });
}

bool SkinManagement::takeSheet(const std::string& plistPath, const std::string& picturePath) {
  const auto sheet = loadSpriteSheet(plistPath, picturePath);
  if (!sheet) {
    for (const std::string& path : {plistPath, picturePath}) files::remove(path);  // so that they are fetched anew
    return false;
  }
  // Only once the new sheet has been read, so that a bad file leaves the last skin's frames in
  // place.
  removeSkinSpriteFrameCache();
  for (const auto& [name, frame] : *sheet) {
    SpriteFrameCache::getInstance().addFrame(name, frame.get());
    frameNames_.push_back(name);
  }
  return true;
}

void SkinManagement::removeSkinSpriteFrameCache() {
  // Raising the number also makes loads under way come to nothing. takeSheet() gets here too,
  // after its own load has passed the check.
  ++latestLoad_;
  for (const std::string& name : std::exchange(frameNames_, {})) SpriteFrameCache::getInstance().removeFrame(name);
}
