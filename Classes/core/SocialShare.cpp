/*
 * Gives out the one Share object, after filling in keys and platforms from the build settings on
 * the first request.
 */
#include "core/SocialShare.h"

#include "core/Global.h"

static Share* setUp() {
  LOG(INFO) << "UmSocialSdkInstance init.........................................";
  Share& share = Share::getInstance();
  const auto setKeys = [&](SharePlatform platform, const std::string& id, const std::string& key) {
    // `id` and `key` are names of build settings; the values are looked up here.
    share.setKeys(platform, Global::getBuildSetting(id), Global::getBuildSetting(key));
  };
  for (const SharePlatform platform : {SHARE_WECHAT, SHARE_WECHAT_MOMENTS})
    setKeys(platform, "WeChatAppID", "WeChatAppSecret");
  for (const SharePlatform platform : {SHARE_QQ, SHARE_QZONE}) setKeys(platform, "QQAppID", "QQAppKey");
  setKeys(SHARE_WEIBO, "WeiboAppKey", "WeiboAppSecret");
  share.setSignOnURL(SHARE_WEIBO, Global::getBuildSetting("WeiboRedirectURL"));
  share.setPlatforms({SHARE_WECHAT, SHARE_WECHAT_MOMENTS, SHARE_QQ, SHARE_QZONE, SHARE_WEIBO});
  return &share;
}

Share* getUmSocialSdk() {
  // A local static runs setUp() once, even if several threads come first together.
  static Share* const share = setUp();
  return share;
}
