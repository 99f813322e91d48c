#include "core/SocialShare.h"

#include "core/Global.h"

enum Platform { WEIBO = 0, WECHAT = 1, WECHAT_MOMENTS = 2, QQ = 3, QZONE = 4 };

static Share* setUp() {
  LOG(INFO) << "UmSocialSdkInstance init.........................................";
  Share& share = Share::getInstance();
  const auto setKeys = [&](Platform platform, const std::string& id, const std::string& key) {
    share.setKeys(platform, Global::getBuildSetting(id), Global::getBuildSetting(key));
  };
  for (const Platform platform : {WECHAT, WECHAT_MOMENTS}) setKeys(platform, "WeChatAppID", "WeChatAppSecret");
  for (const Platform platform : {QQ, QZONE}) setKeys(platform, "QQAppID", "QQAppKey");
  setKeys(WEIBO, "WeiboAppKey", "WeiboAppSecret");
  share.setSignOnURL(WEIBO, Global::getBuildSetting("WeiboRedirectURL"));
  share.setPlatforms({WECHAT, WECHAT_MOMENTS, QQ, QZONE, WEIBO});
  return &share;
}

Share* getUmSocialSdk() {
  static Share* const share = setUp();
  return share;
}
