/*
 * Fills the shared ClientInfo that web requests and transfers read, and gives the video source the
 * same certificates. Identity and login token are stored as functions, so a later change is seen
 * without calling this again; certificates, proxy and image hosts are values read once.
 */
#include "core/user/ClientIdentity.h"

#include "core/Global.h"
#include "core/Utils.h"
#include "core/entries/Account.h"
#include "core/user/UserProfile.h"
#include "ffmpeg/VideoSource.h"
#include "net/http/ClientInfo.h"

void introduceClient() {
  ClientInfo& client = ClientInfo::get();
  client.webUrl = UserProfile::getWebURL;
  client.deviceId = UserProfile::getDeviceID;
  client.hardwareId = Global::getDeviceID;
  client.newDeviceId = Global::getNewDeviceID;
  client.loginToken = UserProfile::getLoginToken;
  client.channelName = Global::getChannelName;
  client.isEnglishClient = IsEnglishClient;
  client.isTibrexo = IsTibrexo;
  client.relogin = [](const std::string& message) {
    const NorvaVirtualScene* screen = Director::getInstance().getRunningVirtualScene();
    // The welcome screen, or having no screen yet, suppresses the prompt.
    if (screen && kindOf(screen) != ScreenKind::welcome) screens::showRelogin(message);
  };
  client.certificates = files::fullPath(Global::getBuildSetting("Certificates"));
  VideoSource::setCertificates(client.certificates);
  client.partnerProxy = Global::getBuildSetting("PartnerProxy");
  // For other clients the video source gets an empty proxy, though the setting itself is kept.
  VideoSource::setProxy(client.isProxiedPartner() ? client.partnerProxy : "");
  client.imageHost = Global::getBuildSetting("ImageHost");
  client.partnerImageHost = Global::getBuildSetting("PartnerImageHost");
}
