/*
 * Turns the Java side's reports into events, settings and calls of the client. Whatever depends on
 * the current state of screens or the account is judged inside the posted function, because things
 * may change between the report and its turn on the main thread. The hardware decoders' names and
 * the video flags are stored at once, on the thread that reports them.
 */
#include "Android/incoming/JavaEvents.h"

#include "Android/Im.h"
#include "core/ChatLists.h"
#include "core/Global.h"
#include "core/Utils.h"
#include "core/entries/Launch.h"
#include "core/entries/Lobby.h"
#include "core/events/Core.h"
#include "core/events/Social.h"
#include "core/screen/ChatIntake.h"
#include "core/screen/NorvaScene.h"
#include "core/text/Encoding.h"
#include "core/text/Texts.h"
#include "core/user/MyUser.h"
#include "pay/recharge/PayPalProofs.h"
#include "protocol/WebProtocol8.h"
#include "streaming/LobbyRecords.h"
#include "ui/ServerRequest.h"
#include "ui/dialog/Dialog.h"

namespace javaEvents {

/// The screen or dialog may ask first, go back a step, open its menu or stay.
static void pressBackKey() {
  // Listeners may act on either half of a key press, so both are sent, the press first.
  for (const bool pressed : {true, false}) {
    KeyEvent key(KEY_BACK, pressed);
    EventDispatcher::getInstance().dispatch(key);
  }
}

void popScene() {
  postToMainThread([] {
    // Not the screen below as well, which the user hasn't seen yet.
    Director& director = Director::getInstance();
    // While a change of scenes is pending, the top of the stack isn't the running scene yet. A
    // second quick press is dropped here.
    const auto& stack = director.getSceneStack();
    if (stack.empty() || stack.back() != director.getRunningVirtualScene()) return;
    if (findTopDialog()) return pressBackKey();
    const ScreenKind kind = runningScreenKind();
    if (kind == ScreenKind::welcome) return;
    const auto* screen = dynamic_cast<NorvaScene*>(stack.back().get());
    // A screen that is no NorvaScene gives null here; it is popped unless it is a game or the only
    // one on the stack.
    const bool hearsKey = (screen && screen->isBackEnabled()) || kind == ScreenKind::game || stack.size() == 1;
    hearsKey ? pressBackKey() : director.popScene();
  });
}

void networkState(int state) {
  postToMainThread([state] {
    // Not before: a network that is lost and found again while reports wait would stay lost.
    if (state != Global::getNetworkState()) Global::setNetworkState(state);
  });
}

// The queue may be over by the time the answer comes; an empty list opens nothing.
static void showQueue(const DiriziDara::NlsUserQueueInfo& queue, bool arena) {
  if (arena && !queue.arenaQueues.empty()) NorvaScene::showArenaWait();
  if (!arena && !queue.queues.empty()) screens::openQueue();
}

void queueTipsClicked(bool arena) {
  const auto isBusy = [](int state) { return state == Global::GAME_CONNECTING || state == Global::GAME_PLAYING; };
  if (!Global::getQueueTipsVisible() || isBusy(Global::getObserveState()) || isBusy(Global::getGameState())) {
    LOG(INFO) << "QueueTips::ClickQueueTips Nothing";
    return;
  }
  screens::whetherAtQueue([arena](const DiriziDara::NlsRunningGames& games) {
    LOG(INFO) << "QueueTips::ClickQueueTips To GameQueueScene";
    // `post` copies the queue's data, as the reply is only lent to this callback.
    post(showQueue, games.queueInfo, arena);
  });
}

void volumeKey(bool up, bool pressed) {
  postToMainThread([=] { emit(up ? events::VOLUME_KEY_UP : events::VOLUME_KEY_DOWN, pressed); });
}

// The names come in one text, separated by commas. The list is built aside and then replaces the
// former one.
void hardwareDecoders(const std::string& names) {
  std::vector<std::string> list;
  splitString(names, ",", list);
  Global::OmxList = std::move(list);
}

void spotAdShown(int result) {
  postToMainThread([result] { emit(events::ad_show, result); });
}

// Sets the flags for loading, finished and failed together: `loading` gives true, false, false;
// `finished` false, true, false; `failed` true, false, true. Only the last two states send an
// event.
void videoAdState(VideoAdState state) {
  // After a failure the kit loads the next video by itself.
  Utils::VideoAdLoading = state != VideoAdState::finished;
  Utils::VideoAdLoadFinish = state == VideoAdState::finished;
  Utils::VideoAdLoadFaile = state == VideoAdState::failed;
  if (state == VideoAdState::finished) postToMainThread([] { emit(events::load_video_ad_finish); });
  if (state == VideoAdState::failed) postToMainThread([] { emit(events::load_video_ad_faile); });
}

void imLoggedIn() {
  LOG(INFO) << "LOGIN IM SUCCESS.............";
  postToMainThread([] {
    if (MyUser::getAccountID() < 1) return;  // signed out meanwhile: it would lose its name
    chatLoginSucceeded();
    ImSetSelfNickName(MyUser::getNickname());
    ImSetSelfAvatar(MyUser::getAvatar());
    ImGetConverstation();
  });
}

// The strings are captured by value, since the caller's are gone when this runs. The chat lists
// are updated before the event, so its listeners come after that.
void messageSent(const std::string& id, int status, const std::string& error) {
  postToMainThread([=] {
    if (status != 0) ImSendMessageError(status, error);
    ChatLists::confirm(id, status);
    ChatMessageStatus sent;
    sent.name = id;
    sent.state = status;
    emit(events::update_chat_send_msg_status, sent);
  });
}

}  // namespace javaEvents

// Reached through `post`, thus on the main thread.
void PayPalSdkPayCallBack(const std::string& payment, const std::string& order) {
  keepPayPalProof(payment, order);
}
