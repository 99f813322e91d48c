/*
 * One small type for each request, gathered in the GameRequest variant, so that a single call can
 * carry any of them and the receiver picks by type. GsConnect fills them with braces in the order
 * of their fields; swapping two fields of the same type would still compile and send wrong values.
 */
#pragma once

#include <string>
#include <variant>
#include <vector>

#include "streaming/Input.h"

/// What the client asks of a game server, as the service gets it.
namespace DiriziDara {
namespace game {

struct SwitchAVC {
  bool audio, video, control;
};
struct PacketTimeout {
  int value;
};
struct Bitrate {
  int kbps;
};
struct Resolution {
  int width, height;
};
struct FrameRate {
  int fps;
};
// Empty, because the type itself is the whole message.
struct DecodeStatus {};

struct Key {
  int key;
  InputDev::Action action;
};
struct GamePad {
  int slot;
  InputDev::XINPUT_GAMEPAD state;
};
struct MouseClick {
  int x, y;
  InputDev::Mouse button;
  InputDev::Action action;
  int extra;
};
struct MousePos {
  int x, y, extra;
};
// Has the same fields as MousePos, but is a type of its own so that the variant keeps the two
// apart.
struct CursorPos {
  int x, y, extra;
};
struct MouseWheel {
  int steps;
};
struct TouchPoint {
  int changed;
  InputDev::Action action;
  // The request owns its touches, so it doesn't depend on the caller's list.
  std::vector<InputDev::TouchPointProp> touches;
};
struct TouchMove {
  std::vector<InputDev::TouchPointProp> touches;
};
struct TouchCancel {
  std::vector<InputDev::TouchPointProp> touches;
};
struct Text {
  std::string text;
};
struct NullEvent {};

struct InsertCoin {
  int seat, c1;
};
struct Kick {
  int accountId;
};
struct ChangePos {
  int seat;
};
struct QueryBusiness {};
struct UseBusiness {
  int itemId, seat;
};
struct SaveVideo {
  int length;
};
struct VolumeChange {
  int mic, speaker;
};
struct QueryPlayers {
  bool flag;
  std::vector<int> numbers;
};
/// The client ends the connection.
struct Stop {
  // Comes from GsConnect::Stop(), which sends it even while the link is still being made; other
  // requests need a link that is up.
  bool flag;
};

}  // namespace game

using GameRequest =
    std::variant<game::SwitchAVC, game::PacketTimeout, game::Bitrate, game::Resolution, game::FrameRate,
                 game::DecodeStatus, game::Key, game::GamePad, game::MouseClick, game::MousePos, game::CursorPos,
                 game::MouseWheel, game::TouchPoint, game::TouchMove, game::TouchCancel, game::Text, game::NullEvent,
                 game::InsertCoin, game::Kick, game::ChangePos, game::QueryBusiness, game::UseBusiness, game::SaveVideo,
                 game::VolumeChange, game::QueryPlayers, game::Stop>;

}  // namespace DiriziDara
