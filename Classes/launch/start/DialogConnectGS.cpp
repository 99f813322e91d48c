#include "launch/start/DialogConnectGS.h"

#include <cmath>

#include "Android/Device.h"
#include "Android/GameHooks.h"
#include "core/Analytics.h"
#include "core/entries/Catalog.h"
#include "core/entries/Stream.h"
#include "core/events/Launch.h"
#include "core/events/Stream.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "input/gamepad/JoystickManager.h"
#include "launch/start/GameVRConfim.h"
#include "launch/start/Starts.h"
#include "lobby/NLS.h"
#include "lobby/RunningGames.h"
#include "lobby/speed/RegionSpeed.h"
#include "ui/focus/PressRules.h"
#include "ui/player/Membership.h"

using namespace DiriziDara;

static void rumble(int strength) {
  const JoystickManager* pads = JoystickManager::getInstance();
  for (int i = 0; i < pads->getCount(); ++i)
    if (const Joystick& pad = pads->getJoystick(i); pad.valid()) pad.controller->shock(strength, strength);
}

DialogConnectGS::DialogConnectGS(const NlsConnectGSInfo& server)
    : server_(server), waitSeconds_(waitSecondsOf(server)), end_(Clock::seconds() + waitSeconds_) {}

int DialogConnectGS::remainingSeconds() const {
  return std::max(static_cast<int>(std::ceil(end_ - Clock::seconds())), 0);
}

bool DialogConnectGS::init() {
  if (!DialogMessage::init()) return false;
  LOG(INFO) << "Server " << server_.gsId << " of region " << server_.regionId << " is held for game " << server_.gameId;
  setUrgent()->setDismissOnBackKey(false)->setDismissOnTouchOutside(false);
  StopQueueTipService();
  if (UserProfile::getVRMode() == UserProfile::VR_OFF)
    vrBox_ = add(getContainer(), GameVRConfim::create(), {50, 58, anchor::left});

  scheduleUpdate(1);
  init2ConnectGS();
  if (state_ == State::offer && UserProfile::getConnectGsTipsPostion() <= 1) ShockJoyStick();
  on<I_NlsNotify::kRunningGames>(this, [this](const NlsRunningGames& games) {
    const bool isAnother = isPlaying(games) && games.runningGame.gsId != server_.gsId;  // offered next if it is held
    if (games.code != 0 || (isHeld(games.runningGame) && !isAnother) || state_ == State::timedOut) return;
    isPlaying(games) ? leave() : init2Timeout();  // on another device, or the lobby has taken it back
  });
  on<I_NlsNotify::kDeviceChange>(this, [this] { leave(); });
  NorvaAnalytics(78);
  return true;
}

void DialogConnectGS::leave() {
  noteUnaskedDialog();  // what shows now was below it
  CancelNotification();
  dismiss();
}

void DialogConnectGS::onExit() {
  rumble(0);
  offer_.reset();
  DialogMessage::onExit();
}

bool DialogConnectGS::isBattle() const {
  return server_.gameMode >= kModeBattle;
}

// --- What it asks

void DialogConnectGS::enter(State state, const std::string& message) {
  // Its answers lie where the last ones lay: "start" would become "cancel", and the way back into the queue be lost.
  state == State::timedOut ? noteUnaskedOffer() : noteUnaskedDialog();
  reset();
  state_ = state;
  // The user may have chosen another game while this one's server was on its way.
  if (const std::string game = NLS::getInstance()->shortNameOfAwaited(server_.gameId); !game.empty()) setTitle(game);
  setMessage(message);
  if (vrBox_) vrBox_->setVisible(state == State::offer);
}

std::string DialogConnectGS::offerText() const {
  if (waitSeconds_ < 0)  // the lobby holds it for as long as it likes
    return isBattle() ? sf(tr("nls_start_arenagame_tips_untimed"), nameOfRegion(server_.regionId))
                      : tr("nls_start_game_tips_untimed");
  const int seconds = remainingSeconds();
  return isBattle() ? sf(tr("nls_start_arenagame_tips"), seconds, nameOfRegion(server_.regionId))
                    : sf(tr("nls_start_game_tips"), seconds);
}

void DialogConnectGS::init2ConnectGS() {
  enter(State::offer, offerText());
  Button* button = setButton(
      tr("nls_start_game"), [this] { start(); }, true);
  if (ownMembership() != Membership::none) button->setContentSize(385, button->getContentSize().height);
  setButton(tr("nls_giveup_game"), [this] { init2LeaveQueue(); });
  DoLayout();
  update(0);
}

void DialogConnectGS::init2LeaveQueue() {
  enter(State::givingUp, tr("nls_giveup_game_tips"));
  setButton(tr("common_sure"), [this] { giveUp(); });  // not where "give up" was: a second tap there keeps the place
  setButton(
      tr("common_cancel"), [this] { init2ConnectGS(); }, true);
  DoLayout();
}

void DialogConnectGS::init2Timeout() {
  NLS::getInstance()->ForgetGameServer(server_.gsId);
  StopQueueTipService();
  CancelNotification();
  enter(State::timedOut, tr(isBattle() ? "nls_rejoin_arena_tips" : "nls_rejoin_queue_tips"));
  const auto leaving = [this](bool rejoin) {
    return [this, rejoin] {
      if (rejoin && rejoinQueue() != 0) return;  // the user is told, and may try again
      dismiss();
      emit(events::GAMEQUEUESCENE_EXIT);
    };
  };
  setButton(tr("common_cancel"), leaving(false));
  setButton(tr(isBattle() ? "nls_rejoin_arena" : "nls_rejoin_queue"), leaving(true), true);
  DoLayout();
  // A new offer takes the place of this one.
  offer_.reset();
  on<I_NlsNotify::kGameServer>(this, [this] { dismiss(); });
}

int DialogConnectGS::rejoinQueue() const {
  constexpr double longAgo = 300;  // seconds
  NLS* lobby = NLS::getInstance();
  const bool savesProgress = server_.gameMode == kModeSingleSaves || server_.gameMode == kModeRoomSaves;
  if (savesProgress && lobby->sinceLastConnectGSInfo().elapsed() > waitSeconds_ + longAgo) {
    // It reads the newest save: another device may have played on.
    const auto openPage = [game = server_.gameId] { screens::openGamePage(game); };
    // A game that is watched meanwhile ends first, or "start" would lead back there.
    screens::runningSession() ? emit(events::GAMESCENE_STANDARD_EXITSCENE, openPage) : openPage();
    return 0;
  }
  const NLS::Join& accepted = lobby->GetAcceptedJoin();
  // Another device may have joined the queue, or this one before the client was started anew.
  return lobby->JoinQueue(wantsSame(accepted, server_) ? NLS::Join(accepted) : joinOf(server_));
}

void DialogConnectGS::update(float) {
  if (state_ == State::timedOut || waitSeconds_ < 0) return;
  if (remainingSeconds() == 0)
    init2Timeout();
  else if (state_ == State::offer)
    showCountdown();
}

void DialogConnectGS::showCountdown() {
  setMessage(offerText());
  Button* button = getButton(0);
  const std::string caption = sf("%s(%d", tr("nls_start_game"), remainingSeconds());
  const Membership membership = ownMembership();
  button->setTitleText(membership == Membership::none ? caption + ")" : "");
  button->removeAllChildren();
  if (membership == Membership::none) return;

  // A member sees to what they owe the longer time.
  RichText* text = add(button, RichText::create(), {192.5, 64, anchor::center});
  text->append(RichText::text(caption, 36, Color::white, true));
  if (!isBattle()) {
    text->append(RichText::text(" ", 36));
    text->append(RichText::picture(membership == Membership::svip ? "image/svip_icon.png" : "image/vip_icon.png"));
  }
  text->append(RichText::text(")", 36, Color::white, true));
}

// --- The answers

/// What the user had open above all screens would cover the game.
static void closeOpenDialogs() {
  const auto above = Director::getInstance().getRunningScene()->getChildren();
  for (const auto& node : above)
    if (auto* dialog = dynamic_cast<Dialog*>(node.get()); dialog && dialog->getDismissOnBackKey()) dialog->dismiss();
}

void DialogConnectGS::start() {
  if (waitSeconds_ >= 0 && remainingSeconds() == 0) return init2Timeout();  // behind another app
  const RefPtr<Dialog> self(this);
  if (vrBox_ && vrBox_->isChecked()) UserProfile::setVRMode(UserProfile::VR_ON);
  dismiss();
  closeOpenDialogs();
  emit(events::GAMEQUEUESCENE_EXIT);
  emit(events::DIALOG_CONNECTGS_START_GAME);
  CancelNotification();
  startHandedOutGame(server_);
  emit(events::GAMESCENE_STANDARD_EXITSCENE, {});  // of a game that the user watches meanwhile
}

void DialogConnectGS::giveUp() {
  if (!sentToLobby(NLS::getInstance()->TellResult(server_.regionId, server_.gsId, kGivenUp, 0))) return;
  NLS::getInstance()->ForgetGameServer(server_.gsId);
  CancelNotification();
  NLS::getInstance()->LeaveQueue(server_.regionId);
  StopQueueTipService();
  dismiss();
}

// --- Four bursts call a user who has put the gamepad aside

void DialogConnectGS::ShockJoyStick() {
  rumble(65535);
  ++rumbleRounds_;
  schedule(
      "stop rumble", [this](float) { StopJoyStickShock(); }, 1);
}

void DialogConnectGS::StopJoyStickShock() {
  rumble(0);
  if (rumbleRounds_ > 3) return unschedule("stop rumble");
  scheduleOnce("rumble", 0.8f, [this](float) { ShockJoyStick(); });
}
