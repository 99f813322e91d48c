/*
 * Turns what waits in Pending into dialogs, players and other screens. showPending makes the whole
 * round for one screen: the question about the running game, the game server offer, the saved
 * video and then showDialogs. showPendingDialogs makes only the last step, or closes a covering
 * web page instead. A flag counts only once, as take clears it before its dialog opens; the data
 * beside the flags stays behind and means nothing without them.
 */
#include "core/screen/PendingDialogs.h"

#include "Android/Device.h"
#include "Android/Toast.h"
#include "core/Global.h"
#include "core/entries/Launch.h"
#include "core/entries/Lobby.h"
#include "core/entries/Pay.h"
#include "core/entries/Social.h"
#include "core/entries/Tasks.h"
#include "core/entries/Video.h"
#include "core/screen/AdChecks.h"
#include "core/screen/Pending.h"
#include "core/text/NorvaLanguage.h"
#include "streaming/LobbyRecords.h"
#include "ui/ServerRequest.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/LeaveVR.h"

static bool take(bool& flag) {
  return std::exchange(flag, false);
}

static void offerGameServer() {
  if (!Pending::_ShowConnectGS) return;
  const int game = Global::getGameState();
  // The offer stays in Pending here, as it is taken out only further down, so a screen that enters
  // after the game can still make it.
  if (game == Global::GAME_CONNECTING || game == Global::GAME_PLAYING) {
    LOG(WARNING) << "Game is running, ignore this request";
    return;
  }
  const auto offer = std::exchange(Pending::_ShowConnectGS, std::nullopt);  // until the dialog holds it
  const DiriziDara::NlsConnectGSInfo server = screens::lastConnectGSInfo();
  // The offer has left Pending by now, so a negative id drops it for good, without sound or
  // dialog.
  if (server.gsId < 0) return;
  sound::play("notifi_sound.mp3");
  ShowNotification();
  screens::showConnectGS(server);
}

static void tellOfSavedVideo(NorvaScene* screen) {
  const auto process = [] { CheckVRQuitMessageDialog([] { screens::openMyShortVideos(); }); };
  askUser(screen, tr("game_save_video_dialog_text"),
          {{tr("common_cancel")}, {tr("game_save_video_dialog_process"), process}});
}

/// Opens the player with the video that the service described.
static void playVideo(const ptc::GetVideoInfoById::response& video) {
  const std::string& type = video.get_video_type();
  ptc::ArenaVideoListItemEntity battle;
  ptc::GameShortVideoEntity shortVideo;
  // Both short kinds share one entity and differ only in the number that the player gets: 1 for
  // "compete", 0 for "video".
  const bool isBattle = type == "fight", isShort = type == "compete" || type == "video";
  // from_json fills the entity as part of the condition. A known type with unreadable data
  // therefore falls through to the failure toast, and only an unknown type is called not
  // implemented.
  if (isBattle && battle.from_json(video.get_data()))
    screens::playArenaVideo(battle);
  else if (isShort && shortVideo.from_json(video.get_data()))
    screens::playShortVideo(shortVideo, type == "compete" ? 1 : 0);
  else if (isBattle || isShort)
    toastFailure({ptc::REPLY_UNREADABLE});  // it may be gone
  else
    PopToast(tr("homepage_not_implement"));
}

static void showDialogs(Node* parent) {
  if (take(Pending::_ShowShareDialog)) {
    const auto& share = Pending::_ActionParams;
    screens::showShare(parent, share.get_share_title(), share.get_share_content(), share.get_share_pic(),
                       share.get_share_url());
  }
  if (take(Pending::_ChatConverstationDialog)) screens::showChat();
  // The second flag is taken only together with the first, because the argument is evaluated only
  // when the dialog opens.
  if (take(Pending::_ShowBuyVipDialog)) screens::showBuyVip(take(Pending::_ShowBuyVipDialogFoceseSvip));
  if (take(Pending::_PlayVideo)) playVideo(Pending::_PlayVideoParams);
  if (take(Pending::_ShowYoumiDialog)) GetVideoAdDialogInfos(Pending::_VideoAdId);
  if (take(Pending::offerWall)) screens::showOfferWall(parent);
  Pending::_ShowVideoAdDialog = false;
}

void showPending(NorvaScene* screen) {
  if (Pending::_NeedShowArenaWaitDialog) screens::requestRunningGame();
  offerGameServer();
  if (take(Pending::_SaveShortVideoTips)) tellOfSavedVideo(screen);
  showDialogs(screen);
}

bool isWebPageOnTop() {
  const auto& stack = Director::getInstance().getSceneStack();
  // The check for an empty stack must come first, since back() needs an element.
  return !stack.empty() && kindOf(stack.back().get()) == ScreenKind::webPage;
}

// When the page closes, no flag is taken, so they are all still set for the screen below.
void showPendingDialogs() {
  if (isWebPageOnTop())
    Director::getInstance().popScene();
  else
    showDialogs(Director::getInstance().getRunningScene());
}
