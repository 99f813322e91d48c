#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "streaming/Connection.h"
#include "streaming/GameServerRecords.h"
#include "streaming/GameServerRequests.h"
#include "streaming/Media.h"

namespace DiriziDara {

class AudioChannel;
class VideoChannel;

/// Hears a game server, under the same rules as I_NlsNotify.
class I_GsNotify {
 public:
  enum MSG_DATA_TYPE : int {
    kKicked,
    kConnecting,
    kConnected,
    kOnline,
    kOnlineStep,
    kInsertCoinResult,
    kPlayerInfo,
    kStatistic,
    kInputShock,
    kMessageBox = 10,
    kText11,
    kText12,
    kToast,
    kCursorVisible,
    kCursorPos,
    kOwnerKick,
    kSwapPos,
    kPlayerChanged,
    kPlayerWantsGameBusiness,
    kPlayerUsedGameBusiness,
    kUseGameBusinessResult,
    kSaveShortVideoResult,
    kGameBusiness,
    kDelay = 25,
    kGameToClient,
    kPlayerStatusList,
    kPictureSize,
    kVideoFormat,
  };

  virtual ~I_GsNotify() = default;
  virtual void OnPostMessage(MSG_DATA_TYPE type, void* record) = 0;
};

/// One attempt at playing on a game server: started once, ended by Stop() or by its destruction.
///
/// Any thread may call it. Without a link the calls do nothing; apart from Start() and ResetDevices() they
/// return at once. Once the destructor has returned, neither the notify nor a device is called any more.
class GsConnect {
 public:
  /// A field named `cN`, by its place here, is only carried, unless it says more.
  struct Description {
    std::string host;
    int tcpPort = 0, udpPort = 0;
    int width = 0, height = 0;
    int bitrate = 0, fps = 0;
    int c8 = 125, c9 = 1;
    uint8_t c10 = 0, c11 = 0, c12 = 0, c13 = 0;
    int trialSerialId = 0;
    int gsmId = 0;
    std::string c16;
    int gameId = 0, saveId = 0;
    int c19 = 0;  ///< the save's serial
    int c20 = 0;
    int gameMode = 2, payment = 0;
    int c23 = 0;
    std::string c24;  ///< the team
    int c25 = -1;     ///< the mod
    int accountId = 0;
    std::string deviceId;
    int mouseAbsolute = 0;  ///< 1: the mouse moves the game's cursor to a place instead of by a distance
    std::string loginToken;
    int observe = 0;  ///< 1: watch another player's game
    std::string nickname, opToken;
    int c33 = 400;
    int versionCode = 0;
    bool detailLog = false;
    int encodeFormat = kStreamH264;
    int language = 0;
  };

  struct Result {
    int s_Code = 0;  ///< 0: the stream is up; kStopped: ended by Stop()
    std::string s_Desc;
  };

  GsConnect();
  ~GsConnect();
  GsConnect(const GsConnect&) = delete;
  GsConnect& operator=(const GsConnect&) = delete;

  /// Blocks until the stream is up or has failed, the time is up or Stop() is called, be it before this call.
  Result Start(const Description& description, I_GsNotify* notify, int timeoutMs);
  void Stop(bool flag);

  /// Each replaces one device, null takes it away. On return the old one is called no more, unless this is
  /// called from inside that very call. The last reference may be dropped on a thread of the library.
  void ResetDevices(std::shared_ptr<I_AudioDecoder> decoder);
  void ResetDevices(std::shared_ptr<I_AudioPlayer> player);
  void ResetDevices(std::shared_ptr<I_VideoDecoder> decoder);
  void ResetDevices(std::shared_ptr<I_VideoRender> render);

  /// Switches sound and picture on or off. `control`: the user plays, not watches.
  void SwitchAVC(bool audio, bool video, bool control);
  void SetUDPPacketTimeout(int value) { request(game::PacketTimeout{value}); }
  void ResetVideoBitrate(int kbps) { request(game::Bitrate{kbps}); }
  void ResetVideoResolution(int width, int height) { request(game::Resolution{width, height}); }
  void ResetVideoFPS(int fps) { request(game::FrameRate{fps}); }
  /// Tells the server that the client can't decode the stream.
  void SendClientDecodeStatus() { request(game::DecodeStatus{}); }

  void SendKeyEvent(int key, InputDev::Action action) { request(game::Key{key, action}); }
  void SendGamePadEvent(int slot, const InputDev::XINPUT_GAMEPAD& state) { request(game::GamePad{slot, state}); }
  void SendMouseClick(int x, int y, InputDev::Mouse button, InputDev::Action action, int extra) {
    request(game::MouseClick{x, y, button, action, extra});
  }
  void SendMousePos(int x, int y, int extra) { request(game::MousePos{x, y, extra}); }
  void SendCursorPos(int x, int y, int extra) { request(game::CursorPos{x, y, extra}); }
  void SendMouseWheel(int steps) { request(game::MouseWheel{steps}); }
  void SendTouchPoint(int changed, InputDev::Action action, std::vector<InputDev::TouchPointProp> touches) {
    request(game::TouchPoint{changed, action, std::move(touches)});
  }
  void SendTouchMove(std::vector<InputDev::TouchPointProp> touches) { request(game::TouchMove{std::move(touches)}); }
  void SendTouchCancel(std::vector<InputDev::TouchPointProp> touches) {
    request(game::TouchCancel{std::move(touches)});
  }
  void SendStringInput(std::string text) { request(game::Text{std::move(text)}); }
  /// Counts as input, so that the server doesn't take the player for absent.
  void SendNullEvent() { request(game::NullEvent{}); }

  void InsertCoin(int seat, int c1) { request(game::InsertCoin{seat, c1}); }
  void Kick(int accountId) { request(game::Kick{accountId}); }
  void ChangePos(int seat) { request(game::ChangePos{seat}); }
  void QueryGameBusiness() { request(game::QueryBusiness{}); }
  void UseGameBusiness(int itemId, int seat) { request(game::UseBusiness{itemId, seat}); }
  void SaveVideo(int length) { request(game::SaveVideo{length}); }
  void VolumeChange(int mic, int speaker) { request(game::VolumeChange{mic, speaker}); }
  void QueryPlayerStatusList(bool flag, std::vector<int> numbers) {
    request(game::QueryPlayers{flag, std::move(numbers)});
  }

 private:
  void request(const GameRequest& request);

  const std::shared_ptr<AudioChannel> audio_;
  const std::shared_ptr<VideoChannel> video_;
  Connection connection_;
};

}  // namespace DiriziDara
