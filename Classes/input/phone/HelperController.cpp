/*
 * Turns a phone's connection into a gamepad: frames read on the reader's thread become jobs on the
 * main thread, where process() answers them or feeds buttons and sticks to Controller. The entry
 * that serve() makes in clientRequests() keeps the object alive until disconnect() forgets it;
 * jobs hold weak pointers, so late ones do nothing. The phones share the numbers in _order, the
 * set all_ and pressing_, the phone whose input is being delivered. The login leaves in
 * sendLoginResult(), for a phone paired with the present account.
 */
#include "input/phone/HelperController.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/events/Core.h"
#include "core/events/Input.h"
#include "core/text/NorvaLanguage.h"
#include "core/threads/Timing.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "input/gamepad/JoystickManager.h"
#include "input/phone/PairingQuestions.h"
#include "net/http/Secrets.h"
#include "ui/dialog/Dialog.h"

namespace {

constexpr char buttonFingerprint[] = "norvaHelper";
constexpr int mostWaitingJobs = 16;  // of a phone, in each frame
constexpr size_t mostPhones = 64;
constexpr float fullAxis = 32767;

// The two trigger bits lead to axis keys, so play() sends them as a full or released axis and not
// as buttons.
constexpr std::pair<int, int> buttonBits[] = {{0x1, BUTTON_DPAD_UP},
                                              {0x2, BUTTON_DPAD_DOWN},
                                              {0x4, BUTTON_DPAD_LEFT},
                                              {0x8, BUTTON_DPAD_RIGHT},
                                              {0x10, BUTTON_START},
                                              {0x20, BUTTON_SELECT},
                                              {0x40, BUTTON_LEFT_THUMBSTICK},
                                              {0x80, BUTTON_RIGHT_THUMBSTICK},
                                              {0x100, BUTTON_LEFT_SHOULDER},
                                              {0x200, BUTTON_RIGHT_SHOULDER},
                                              {0x100000, AXIS_LEFT_TRIGGER},
                                              {0x200000, AXIS_RIGHT_TRIGGER},
                                              {0x1000, BUTTON_A},
                                              {0x2000, BUTTON_B},
                                              {0x4000, BUTTON_X},
                                              {0x8000, BUTTON_Y}};

// The text stays empty if the peer can't be had, for instance because the phone has already gone.
std::string peerOf(int socket) {
  sockaddr_in peer{};
  socklen_t size = sizeof peer;
  char text[INET_ADDRSTRLEN] = "";
  if (getpeername(socket, reinterpret_cast<sockaddr*>(&peer), &size) == 0)
    inet_ntop(AF_INET, &peer.sin_addr, text, sizeof text);
  return text;
}

bool isSlot(int position) {
  return position >= 0 && position < JoystickManager::playerCount;
}

}  // namespace

void HelperController::serve(int socket) {
  // No object takes over the socket of a phone too many, so it has to be closed here.
  if (all_.size() >= mostPhones) {
    close(socket);
    return;
  }
  const auto phone = std::make_shared<HelperController>(socket);
  // Set before start(), because the reader's thread copies it in post().
  phone->self_ = phone;
  // The lambda does nothing but hold the shared pointer, without which the phone would end with
  // this function.
  phone->entry_ = clientRequests().atEnd([phone] {});
  phone->start(socket);
  phone->connect();
}

// Ids of phones are negative, by which onSendStatus() tells them from other gamepads: socket 57
// becomes device -57.
HelperController::HelperController(int socket)
    : deviceId_(-socket),
      name_(tr("helper_title")),
      fingerprint_(buttonFingerprint + std::to_string(deviceId_)),
      address_(peerOf(socket)) {
  all_.insert(this);
}

HelperController::~HelperController() {
  LOG(INFO) << "HelperController::Destructor[" << deviceId_ << "]";
  // Comes first, while the fields that the reader uses, such as frames_, still exist.
  stop();
  all_.erase(this);
  // Frees the number for the next phone. For a phone that had none this changes nothing.
  std::ranges::replace(_order, deviceId_, 0);
  LOG(INFO) << "HelperController::Destructor[" << deviceId_ << "]success";
}

// --- The reader's thread

void HelperController::post(std::function<void(HelperController&)> job) {
  // A phone that floods the client waits for it, also while that rests in the background.
  while (waitingJobs_ >= mostWaitingJobs && isRunning()) norva::sleep(1);
  // Raised here and lowered when the job begins on the main thread, so it counts the jobs still
  // waiting.
  ++waitingJobs_;
  postToMainThread([self = self_, job = std::move(job)] {
    const auto phone = self.lock();
    if (!phone) return;
    --phone->waitingJobs_;
    job(*phone);
  });
}

void HelperController::onRead(const char* data, int length) {
  for (std::string& text : frames_.parse({data, static_cast<size_t>(length)})) {
    // Or all that is pressed while nothing shows would act on the return.
    if (isUnseen_ && std::holds_alternative<ptc::helper_gamecontrollerstate>(readHelperMessage(text))) continue;
    post([text = std::move(text)](HelperController& phone) { phone.process(text); });
  }
  // The texts before the broken frame are already posted, so they are still handled before the
  // phone is cut off.
  if (frames_.isBroken()) onDisconnect(-1);
}

void HelperController::onDisconnect(int) {
  post(&HelperController::disconnect);
}

// --- Coming and going

void HelperController::connect() {
  // Takes the lowest free number: {-57, 0, -60, 0} gives number 2. When all four are taken, the
  // phone still connects, but without a number or a toast.
  if (const auto free = std::ranges::find(_order, 0); free != _order.end()) {
    *free = deviceId_;
    const int number = static_cast<int>(free - _order.begin()) + 1;
    PopToast(number == 1 ? tr("helper_connect") : sf(tr("helper_connect_no_first"), number));
  }
  on(
      listening_, events::JOYSTICKMANAGER_EVENTCUSCOMNAME, [this] { slotsChanged(); }, -1);
  on(listening_, events::GLOBAL_APPLICATION_ENTER_BACKGROUND, [this] { isUnseen_ = true; });
  // onRead() drops gamepad states while nothing shows, and a release may be among them; letGo()
  // makes up for it.
  on(listening_, events::GLOBAL_APPLICATION_ENTER_FOREGROUND, [this] { isUnseen_ = false, letGo(); });
  Controller::triggerConnectEvent(name_, deviceId_, fingerprint_);
  sendLoginResult(false);
}

void HelperController::disconnect() {
  // Listening ends first, so that this phone doesn't report the change of slots that its own
  // leaving brings.
  listening_.end();
  questions().withdraw(deviceId_);
  if (Global::isPlaying() && !findTopDialog()) letGo();  // in a dialog or on a screen a release would be a click
  if (const auto own = std::ranges::find(_order, deviceId_); own != _order.end()) {
    const int number = static_cast<int>(own - _order.begin()) + 1;
    PopToast(number == 1 ? tr("helper_disconnect") : sf(tr("helper_disconnect_no_first"), number));
  }
  Controller::triggerDisconnectEvent(name_, deviceId_, fingerprint_);
  // Gives up the lasting reference. The job that called this holds another until it returns, so
  // the object isn't destroyed in the middle of its own method.
  clientRequests().forget(entry_);
}

void HelperController::process(const std::string& text) {
  const HelperMessage message = readHelperMessage(text);
  if (const auto* login = std::get_if<ptc::helper_login>(&message)) {
    phoneName_ = login->get_Name();
    // Marks the answer as one that was asked for, and has it sent even if the user declines.
    awaitsLogin_ = true;
    askToPair();
  }
  if (const auto* request = std::get_if<ptc::helper_swappos>(&message)) swap(*request);
  if (std::holds_alternative<ptc::helper_requestgamecontrollerstate>(message)) onSendStatus();
  // A stranger's phone must not answer the question with its own buttons.
  if (const auto* state = std::get_if<ptc::helper_gamecontrollerstate>(&message);
      state && (!questions().isOpen() || isPaired()))
    play(*state);
}

// --- The account

bool HelperController::isPaired() const {
  // Without a pairing the optional is empty and equals no id. After a change of account the old id
  // no longer matches, and the phone has to be paired again.
  return pairedWith_ == MyUser::getAccountID();
}

PairingQuestions& HelperController::questions() {
  // process() ignores the states of unpaired phones while a question is open, so a button they
  // hold might never be released; the callback lets go of it.
  static auto& questions = *new PairingQuestions([] {
    for (HelperController* phone : all_)
      if (!phone->isPaired()) phone->letGo();
  });
  return questions;
}

void HelperController::askToPair() {
  const auto answer = [self = self_](bool agreed) {
    const auto phone = self.lock();
    if (!phone) return;
    if (agreed) phone->pairedWith_ = MyUser::getAccountID();
    // A login request is answered whether or not the user agrees. Agreement to a question that a
    // press raised is sent too, as a result nobody requested; a refusal of such a question sends
    // nothing.
    const bool wasAsked = std::exchange(phone->awaitsLogin_, false);
    if (agreed || wasAsked) phone->sendLoginResult(wasAsked);
  };
  // The false doesn't withhold the login from a paired phone, since sendLoginResult() goes by
  // isPaired() and not by the answer.
  if (isPaired() || UserProfile::getLoginToken().empty()) return answer(false);  // there may be nothing to give
  questions().ask(deviceId_, address_, phoneName_, answer);
}

bool HelperController::refusesPress() {
  // pressing_ is set only while play() runs, so input from elsewhere isn't refused.
  if (!pressing_ || pressing_->isPaired()) return false;
  PopToast(tr("phone_not_allowed"));
  postToMainThread([self = pressing_->self_] {  // the press isn't over yet
    if (const auto phone = self.lock()) phone->askToPair();
  });
  return true;
}

void HelperController::sendLoginResult(bool wasAsked) {
  const bool paired = isPaired();
  ptc::helper_loginresult result;
  result.set_Type("LoginResult");
  // A phone without a slot gets code -2 and position -1, but still the rest of the result.
  result.set_Code(slot() < 0 ? -2 : 0);
  result.set_Position(slot());
  result.set_Version(Global::getVersionCode());
  result.set_VersionName(Global::getVersionName());
  result.set_Channel(Global::getChannelName());
  result.set_ResponseForRequest(wasAsked);
  result.set_AccountID(paired ? MyUser::getAccountID() : -1);
  result.set_DeviceUUID(paired ? UserProfile::getDeviceID() : "");
  result.set_NewDeviceUUID(paired ? Global::getNewDeviceID() : "");
  result.set_LoginToken(paired ? UserProfile::getLoginToken() : "");
  SendJson(result.to_json());
}

// --- The gamepad

void HelperController::play(const ptc::helper_gamecontrollerstate& state) {
  // Put back at the end, as play() can run within play(): what a press sets off may call letGo()
  // for this or another phone.
  HelperController* const before = std::exchange(pressing_, this);
  const int now = state.get_Buttons();
  // Before the first message each bit counts as changed, so that all buttons get a definite state.
  // Later only differences are sent: 0x3000 followed by 0x1000 gives 0x2000, which releases B.
  const int changed = buttons_ ? *buttons_ ^ now : ~0;
  buttons_ = now;
  for (const auto& [bit, key] : buttonBits) {
    if (!(changed & bit)) continue;
    const bool pressed = now & bit;
    if (key == AXIS_LEFT_TRIGGER || key == AXIS_RIGHT_TRIGGER)
      setAxis(key, pressed ? fullAxis : 0);
    else
      Controller::triggerButtonEvent(name_, deviceId_, key, pressed, buttonFingerprint, pressed);
  }
  const auto stick = [](int value) { return static_cast<float>(std::clamp(value, -32768, 32767)); };
  // Brings 0 to 255 up to the range of an axis: 128 becomes about 16448, and 300 counts as 255.
  const auto trigger = [](int value) { return static_cast<float>(std::clamp(value, 0, 255)) / 255 * fullAxis; };
  setAxis(JOYSTICK_LEFT_X, stick(state.get_ThumbLX()));
  setAxis(JOYSTICK_LEFT_Y, stick(state.get_ThumbLY()));
  setAxis(JOYSTICK_RIGHT_X, stick(state.get_ThumbRX()));
  setAxis(JOYSTICK_RIGHT_Y, stick(state.get_ThumbRY()));
  setAxis(AXIS_LEFT_TRIGGER, trigger(state.get_LeftTrigger()));
  setAxis(AXIS_RIGHT_TRIGGER, trigger(state.get_RightTrigger()));
  pressing_ = before;
}

void HelperController::setAxis(int key, float value) {
  Controller::triggerAxisEvent(name_, deviceId_, key, value, fingerprint_);
}

void HelperController::letGo() {
  ptc::helper_gamecontrollerstate rest;
  rest.from_json(R"({"Buttons":0,"LeftTrigger":0,"RightTrigger":0,"ThumbLX":0,"ThumbLY":0,"ThumbRX":0,"ThumbRY":0})");
  // A phone that has sent no state yet holds nothing. For others play() finds the buttons that are
  // down by comparison and releases just those.
  if (buttons_) play(rest);
}

// --- The players' places

int HelperController::slot() const {
  const Joystick* own = JoystickManager::getInstance()->getJoystickByDeviceID(deviceId_);
  return own ? own->index : -1;
}

void HelperController::swap(const ptc::helper_swappos& request) {
  // With a NewPosition the phone moves itself; -1 there means that the request names two places to
  // exchange.
  const bool movesItself = request.get_NewPosition() != -1;
  const int from = movesItself ? slot() : request.get_Position1();
  const int to = movesItself ? request.get_NewPosition() : request.get_Position2();
  // The order of the tests matters: a phone without a slot that wants to move gets -2, although
  // its -1 would also fail isSlot(). Places 0 and -1 give -1, and 0 and 0 give -2.
  const int code = movesItself && from < 0 ? -2 : !isSlot(from) || !isSlot(to) ? -1 : from == to ? -2 : 0;
  if (code == 0) JoystickManager::getInstance()->SwapPos(from, to);

  ptc::helper_swapposresult result;
  result.set_Type("SwapPositionResult");
  result.set_Code(code);
  result.set_Position(movesItself ? slot() : -1);
  SendJson(result.to_json());
  onSendStatus();
}

/// Of many changes in a frame only the first and the last: a crowd that moves players to and fro would hold up the
/// client.
void HelperController::slotsChanged() {
  if (std::exchange(hasTold_, true)) {
    isOutdated_ = true;
    return;
  }
  onSendStatus();
  postToMainThread([self = self_] {
    const auto phone = self.lock();
    if (!phone) return;
    phone->hasTold_ = false;
    // The repeated call sets hasTold_ again and posts the next job, so changes that go on in each
    // frame still cost one status a frame.
    if (std::exchange(phone->isOutdated_, false)) phone->slotsChanged();
  });
}

void HelperController::onSendStatus() {
  enum Kind { empty = 0, gamepad = 1, phone = 3 };
  using Status = ptc::helper_requestgamecontrollerstateresult;
  std::vector<Status::joystick> places(JoystickManager::playerCount);
  for (int position = 0; Status::joystick & place : places) {
    const Joystick& pad = JoystickManager::getInstance()->getJoystick(position);
    place.set_Position(position++);
    place.set_Type(!pad.valid() ? empty : pad.deviceId < 0 ? phone : gamepad);
    place.set_Name(pad.valid() ? pad.name : "--");
    place.set_Fingerprint(pad.valid() ? pad.controller->getFingerprint() : "--");
  }
  Status status;
  status.set_Type("ResponseJoystickStatus");
  status.set_MyPosition(slot());
  status.get_Joysticks() = places;
  SendJson(status.to_json());
}

void HelperController::SendJson(const std::string& text) {
  // The text may contain the login token, so it is masked for the log.
  LOG(INFO) << "HelperController::SendJson[" << deviceId_ << "][" << maskSecrets(text) << "]";
  // A text that is too long for a frame comes back empty, so none of it is sent.
  const std::string frame = helperFrame(text);
  write(frame.data(), static_cast<int>(frame.size()));
}
