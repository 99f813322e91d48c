#pragma once

#include <array>
#include <memory>
#include <set>

#include "input/phone/HelperProtocol.h"
#include "net/TcpClient.h"

class PairingQuestions;

/// A connected phone, which is a gamepad like any other. It learns the account's login, and spends something, only if
/// the user agrees.
class HelperController : private TcpClient {
 public:
  /// Takes the socket over, until the phone or the client ends. There is a limit to the number of phones.
  static void serve(int socket);
  /// Whether one that isn't paired has sent what is heard now. Then the user is asked to pair it: it may have lost that
  /// with its connection or the login, and not ask again.
  static bool refusesPress();
  explicit HelperController(int socket);
  ~HelperController() override;

 private:
  // The reader's thread
  void onRead(const char* data, int length) override;
  void onDisconnect(int result) override;
  void post(std::function<void(HelperController&)> job);

  void connect();
  void disconnect();
  void process(const std::string& text);
  void askToPair();
  void play(const ptc::helper_gamecontrollerstate& state);
  void swap(const ptc::helper_swappos& request);
  void setAxis(int key, float value);
  void letGo();
  void sendLoginResult(bool wasAsked);
  void slotsChanged();
  void onSendStatus();
  void SendJson(const std::string& text);
  /// -1 without one.
  int slot() const;
  bool isPaired() const;

  inline static std::array<int, 4> _order{};  // the devices that have a number, else 0
  inline static std::set<HelperController*> all_;
  inline static HelperController* pressing_ = nullptr;  // sends what is heard now
  static PairingQuestions& questions();

  const int deviceId_;
  const std::string name_, fingerprint_, address_;
  std::string phoneName_ = name_;
  std::weak_ptr<HelperController> self_;
  Lifetime::Id entry_ = 0;
  Lifetime listening_;
  std::optional<int> buttons_;     // nothing before the first message
  std::optional<int> pairedWith_;  // an account
  bool awaitsLogin_ = false;
  std::atomic<int> waitingJobs_ = 0;
  std::atomic<bool> isUnseen_ = false;
  bool hasTold_ = false, isOutdated_ = false;  // of the slots, in this frame
  HelperFrames frames_;                        // the reader's own
};
