#pragma once

// Requests to the running game. Without one nothing happens.

#include "core/Events.h"
#include "streaming/GameServerRequests.h"

namespace ptc {
class ChatMessageEntity;
}

/// A place or a distance for the game's mouse; what `z` means is the game server's business.
struct MousePoint {
  float x = 0, y = 0, z = 0;
};
struct GameMouseClick {
  MousePoint point;
  int button = 0;  ///< 0 left, 1 right, 2 middle
  DiriziDara::InputDev::Action action = DiriziDara::InputDev::kPress;
};

struct BitrateChange {
  bool showTips = false;   ///< the user is told
  bool automatic = false;  ///< the value is a step up or down, not a bitrate
  int value = 0;
};

struct StartFailure {
  int code = 0;
  std::string text;
};

namespace events {

// --- To the streaming layer

inline constexpr EventChannel GAMELAYER_EVENTCUSCOMNAME{"GAMELAYER_EVENTCUSCOMNAME"};
inline constexpr EventChannel toLayer = GAMELAYER_EVENTCUSCOMNAME;

/// Whether the user only steps away: to the background, or to recharge.
inline constexpr EventOf<bool> GAME_STANDARD_EXIT_GAME{toLayer, "GAME_STANDARD_EXIT_GAME"};
inline constexpr EventOf<> GAME_STANDARD_RESTART{toLayer, "GAME_STANDARD_RESTART"};
inline constexpr EventOf<int> GAME_STANDARD_CHANGE_BITRATE{toLayer, "GAME_STANDARD_CHANGE_BITRATE"};
/// A UserProfile::DisplaySize.
inline constexpr EventOf<int> GAME_STANDARD_CHANGE_SIZE{toLayer, "GAME_STANDARD_CHANGE_SIZE"};
inline constexpr EventOf<int> GAME_STANDARD_MODIFY_FPS{toLayer, "GAME_STANDARD_MODIFY_FPS"};
/// Switches the game's sound on or off.
inline constexpr EventOf<bool> GAME_SCENE_GAME_AUDIO{toLayer, "GAME_SCENE_GAME_AUDIO"};

// Both bring a seat.
inline constexpr EventOf<int> GAME_STANDARD_SWAP_POS{toLayer, "GAME_STANDARD_SWAP_POS"};
inline constexpr EventOf<int> GAME_STANDARD_OBVERSE_TO_PLAYER{toLayer, "GAME_STANDARD_OBVERSE_TO_PLAYER"};
/// An account.
inline constexpr EventOf<int> GAME_STANDARD_KICK_ONE{toLayer, "GAME_STANDARD_KICK_ONE"};
inline constexpr EventOf<DiriziDara::game::InsertCoin> GAME_STANDARD_INSERT_COIN{toLayer, "GAME_STANDARD_INSERT_COIN"};
/// Its length in seconds.
inline constexpr EventOf<int> GAME_STANDARD_SAVE_SHORT_VIDEO{toLayer, "GAME_STANDARD_SAVE_SHORT_VIDEO"};
inline constexpr EventOf<> GAME_STANDARD_QUERY_GAMEBUSINESS_STATUS{toLayer, "GAME_STANDARD_QUERY_GAMEBUSINESS_STATUS"};
inline constexpr EventOf<DiriziDara::game::UseBusiness> GAME_STANDARD_USE_GAMEBUSINESS{
    toLayer, "GAME_STANDARD_USE_GAMEBUSINESS"};
inline constexpr EventOf<DiriziDara::game::VolumeChange> GAME_PLAYER_VOLUME_CHANGE{toLayer,
                                                                                   "GAME_PLAYER_VOLUME_CHANGE"};
inline constexpr EventOf<DiriziDara::game::QueryPlayers> GAME_PLAYER_STATUS_INFO{toLayer, "GAME_PLAYER_STATUS_INFO"};

/// The user is still there.
inline constexpr EventOf<> GAME_STANDARD_SEND_NULL_OPERATOR{toLayer, "GAME_STANDARD_SEND_NULL_OPERATOR"};
inline constexpr EventOf<std::string> GAME_STANDARD_CHAR{toLayer, "GAME_STANDARD_CHAR"};
/// The engine's keys, pressed together and released.
inline constexpr EventOf<std::vector<int>> GAME_STANDARD_SEND_KEY_CODE{toLayer, "GAME_STANDARD_SEND_KEY_CODE"};
/// Lets go of all that the game has as pressed.
inline constexpr EventOf<> GAME_STAANDARD_CLEAR_KEY_CODE{toLayer, "GAME_STAANDARD_CLEAR_KEY_CODE"};
inline constexpr EventOf<MousePoint> GAME_STANDARD_MOUSE_RELATIVE_POS{toLayer, "GAME_STANDARD_MOUSE_RELATIVE_POS"};
inline constexpr EventOf<MousePoint> GAME_STANDARD_MOUSE_ABSOLUTE_POS{toLayer, "GAME_STANDARD_MOUSE_ABSOLUTE_POS"};
inline constexpr EventOf<GameMouseClick> GAME_STANDARD_MOUSE_CLICK{toLayer, "GAME_STANDARD_MOUSE_CLICK"};
inline constexpr EventOf<float> GAME_STANDARD_MOUSE_SCROLL{toLayer, "GAME_STANDARD_MOUSE_SCROLL"};
/// Whether the device's mouse reaches the game. Switching it off also lets go of all input.
inline constexpr EventOf<bool> GAME_MOUSE_LISTENER_ENABLE{"GAME_MOUSE_LISTENER_ENABLE"};

// --- To the game scene

inline constexpr EventChannel GAMESCENE_EVENTCUSCOMNAME{"GAMESCENE_EVENTCUSCOMNAME"};
inline constexpr EventChannel toScene = GAMESCENE_EVENTCUSCOMNAME;

/// Runs when the session has ended, before the scene goes; may be empty: `emit(GAMESCENE_STANDARD_EXITSCENE, {})`.
using AfterGame = std::function<void()>;
inline constexpr EventOf<AfterGame> GAMESCENE_STANDARD_EXITSCENE{toScene, "GAMESCENE_STANDARD_EXITSCENE"};
inline constexpr EventOf<AfterGame> GAMESCENE_TO_RECHARGE{toScene, "GAMESCENE_TO_RECHARGE"};
inline constexpr EventOf<> GAMESCENE_STANDARD_JUMP_TO_GAMEDETAIL{toScene, "GAMESCENE_STANDARD_JUMP_TO_GAMEDETAIL"};
inline constexpr EventOf<> GAMESCENE_STANDARD_JUMP_TO_OBVERSE_LIST{toScene, "GAMESCENE_STANDARD_JUMP_TO_OBVERSE_LIST"};
inline constexpr EventOf<> GAMESCENE_STANDARD_OBVERSE_TO_PLAYER{toScene, "GAMESCENE_STANDARD_OBVERSE_TO_PLAYER"};
inline constexpr EventOf<> GAMESCENE_STARNARD_SWITCH_OBVERSE{toScene, "GAMESCENE_STARNARD_SWITCH_OBVERSE"};
inline constexpr EventOf<> GAMESCENE_STARNARD_BUYGAME_SUCCESS{toScene, "GAMESCENE_STARNARD_BUYGAME_SUCCESS"};
inline constexpr EventOf<> GAMESCENE_STARNARD_BUYSERIAL_SUCCESS{toScene, "GAMESCENE_STARNARD_BUYSERIAL_SUCCESS"};

/// A UserProfile::VideoQuality.
inline constexpr EventOf<int> GAMESCENE_STANDARD_VIDEO_QUALITY{toScene, "GAMESCENE_STANDARD_VIDEO_QUALITY"};
/// The codec is known: whether it is HEVC.
inline constexpr EventOf<bool> GAMESCENE_STARNARD_CHANGE_BITRATE{toScene, "GAMESCENE_STARNARD_CHANGE_BITRATE"};
inline constexpr EventOf<bool> GAMESCENE_STANDARD_AUTO_BITRATE{toScene, "GAMESCENE_STANDARD_AUTO_BITRATE"};
inline constexpr EventOf<> GAMESCENE_STARNARD_NET_BAD_TIPS{toScene, "GAMESCENE_STARNARD_NET_BAD_TIPS"};

inline constexpr EventOf<> GAMESCENE_STANDARD_GLOBAL_MENU{toScene, "GAMESCENE_STANDARD_GLOBAL_MENU"};
inline constexpr EventOf<> GAMESCENE_STANDARD_OPERATORPIC{toScene, "GAMESCENE_STANDARD_OPERATORPIC"};
inline constexpr EventOf<> GAMESCENE_STANDARD_ROOM_OPERATORPIC{toScene, "GAMESCENE_STANDARD_ROOM_OPERATORPIC"};
inline constexpr EventOf<> GAMESCENE_STANDARD_TOUCHPAD_OPERATORPIC{toScene, "GAMESCENE_STANDARD_TOUCHPAD_OPERATORPIC"};
inline constexpr EventOf<> GAMESCENE_STANDARD_ROOM_CHAT{toScene, "GAMESCENE_STANDARD_ROOM_CHAT"};
inline constexpr EventOf<> GAMESCENE_STANDARD_ROOM_INVITE_CHAT{toScene, "GAMESCENE_STANDARD_ROOM_INVITE_CHAT"};
inline constexpr EventOf<> GAMESCENE_STARNARD_OPEN_CHATMESSAGE_DIALOG{toScene,
                                                                      "GAMESCENE_STARNARD_OPEN_CHATMESSAGE_DIALOG"};
inline constexpr EventOf<> GAMESCENE_STANDARD_GAME_BUSINESS{toScene, "GAMESCENE_STANDARD_GAME_BUSINESS"};
inline constexpr EventOf<> GAME_SCENE_STANDARD_SAVE_SHORT_VIDEO{toScene, "GAME_SCENE_STANDARD_SAVE_SHORT_VIDEO"};
inline constexpr EventOf<> GAME_SCENE_STANDARD_OPEN_VR{toScene, "GAME_SCENE_STANDARD_OPEN_VR"};
inline constexpr EventOf<> GAME_SCENE_CONTROLLER_SETTING{toScene, "GAME_SCENE_CONTROLLER_SETTING"};
inline constexpr EventOf<> GAME_SCENE_SWITCH_KEYBOARD_MOUSE{toScene, "GAME_SCENE_SWITCH_KEYBOARD_MOUSE"};
// On or off.
inline constexpr EventOf<bool> GAMESCENE_STANDARD_SOFTJOYSTICK{toScene, "GAMESCENE_STANDARD_SOFTJOYSTICK"};
inline constexpr EventOf<bool> GAME_SCENE_STANDARD_KEYBOARD{toScene, "GAME_SCENE_STANDARD_KEYBOARD"};
inline constexpr EventOf<bool> GAME_SCENE_MICROPHONE{toScene, "GAME_SCENE_MICROPHONE"};
inline constexpr EventOf<bool> GAME_SCENE_GVOICE_SPEAKER{toScene, "GAME_SCENE_GVOICE_SPEAKER"};

/// These two have namesakes that go to the layer.
namespace scene {
inline constexpr EventOf<BitrateChange> GAME_STANDARD_CHANGE_BITRATE{toScene, "GAME_STANDARD_CHANGE_BITRATE"};
/// A paid item, by its id.
inline constexpr EventOf<int> GAME_STANDARD_USE_GAMEBUSINESS{toScene, "GAME_STANDARD_USE_GAMEBUSINESS"};
}  // namespace scene

/// The user has accepted an invitation. To the room that they are in it gets the room id -1; any other goes on as the
/// second event.
inline constexpr EventOf<ptc::ChatMessageEntity*> CHECK_CURRENT_ROOM_AND_INVITE_ROOM{
    "CHECK_CURRENT_ROOM_AND_INVITE_ROOM"};
inline constexpr EventOf<ptc::ChatMessageEntity> friend_invite_join_room_in_game{"friend_invite_join_room_in_game"};

// --- What the session tells

inline constexpr EventOf<StartFailure> GAME_STANDARD_START_FAILURE{"GAME_STANDARD_START_FAILURE"};
/// A DiriziDara::StreamEncFormat.
inline constexpr EventOf<int> game_decode_type_change_linister{"game_decode_type_change_linister"};
// Lines for the debug overlay.
inline constexpr EventOf<std::string> GAME_AUTO_BITRATE_DEBUG_INFO{"GAME_AUTO_BITRATE_DEBUG_INFO"};
inline constexpr EventOf<std::string> GAME_SCENE_GVOICE_JOIN_STATUS{"GAME_SCENE_GVOICE_JOIN_STATUS"};
inline constexpr EventOf<std::string> GAME_SCENE_GVOICE_MIC_STATUS{"GAME_SCENE_GVOICE_MIC_STATUS"};
inline constexpr EventOf<std::string> GAME_SCENE_GVOICE_SPEAKER_STATUS{"GAME_SCENE_GVOICE_SPEAKER_STATUS"};

/// A menu or dialog comes or goes.
inline constexpr EventOf<bool> GAMESCENE_STANDARD_MENU_VISIBLE{"GAMESCENE_STANDARD_MENU_VISIBLE"};

// GameSceneParam has the new state.
inline constexpr EventChannel GAMESCENEPARAM_EVENTCUSCOMNAME{"GAMESCENEPARAM::EVENTCUSCOMNAME"};
inline constexpr EventOf<> VirtualJoystickVisible{GAMESCENEPARAM_EVENTCUSCOMNAME,
                                                  "GAMESCENEPARAM::VIRTUALJOYSTICKVISIBLE"};
inline constexpr EventOf<> VirtualKeyboardVisible{GAMESCENEPARAM_EVENTCUSCOMNAME,
                                                  "GAMESCENEPARAM::VIRTUALKEYBOARDVISIBLE"};
inline constexpr EventOf<> GlobalMenuVisible{GAMESCENEPARAM_EVENTCUSCOMNAME, "GAMESCENEPARAM::GLOBALMENUVISIBLE"};
inline constexpr EventOf<> InputViewStackVisible{GAMESCENEPARAM_EVENTCUSCOMNAME,
                                                 "GAMESCENEPARAM::INPUTVIEWSTACKVISIBLE"};

}  // namespace events
