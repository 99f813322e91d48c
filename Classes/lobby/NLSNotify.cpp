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
  if (type == kGameServer) {
    sinceGameServer_ = GTimer();
    callUser();
  }
  DiriziDara::VisitRecord<DiriziDara::NlsRecords>(type, record, [type](const auto& original) {
    postToMainThread([type, copy = original] {
      // One that was on its way when the user signed out would bring the old account back.
      if (type == kLinkLost || !UserProfile::getLoginToken().empty()) emit(NLS::EventCuscomName, {type, &copy});
    });
  });
}
