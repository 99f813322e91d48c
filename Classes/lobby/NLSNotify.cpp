#include "lobby/NLSNotify.h"

#include "Android/Device.h"
#include "core/GameServerOffer.h"
#include "core/Global.h"
#include "core/user/UserProfile.h"
#include "lobby/NLS.h"

bool canOfferGameServer() {
  const int game = Global::getGameState();
  if (GameServerOffer::held)
    LOG(WARNING) << "DialogConnectGS is showing, ignore this request";
  else if (game == Global::GAME_CONNECTING || game == Global::GAME_PLAYING)
    LOG(WARNING) << "Game is running, ignore this request";
  else
    return true;
  return false;
}

/// At once, since the main loop rests while the client is in the background.
static void callUser() {
  if (!canOfferGameServer()) return;
  if (UserProfile::getConnectGsTipsPostion() == 0) sound::play("notifi_sound.mp3");
  ShowNotification();
}

void NLSNotify::OnPostMessage(MSG_DATA_TYPE type, void* record) {
  NLS* lobby = NLS::getInstance();
  if (type == kLinkLost) lobby->linkLost();
  if (type == kGameServer) {
    offeredServer_ = static_cast<DiriziDara::NlsConnectGSInfo*>(record)->gsId;
    callUser();
  } else if (type == kRunningGames) {  // which tells again and again of a server that is held
    const auto& games = *static_cast<DiriziDara::NlsRunningGames*>(record);
    const int server = lobby->isOpenOffer(games) ? games.runningGame.gsId : -1;
    if (offeredServer_.exchange(server) != server && server > 0) callUser();
  }
  DiriziDara::VisitRecord<DiriziDara::NlsRecords>(type, record, [this, type](const auto& original) {
    postToMainThread([this, type, copy = original, since = GTimer()] {
      sinceMessage_ = since;
      // One that was on its way when the user signed out would bring the old account back.
      if (type == kLinkLost || !UserProfile::getLoginToken().empty()) emit(NLS::EventCuscomName, {type, &copy});
    });
  });
}
