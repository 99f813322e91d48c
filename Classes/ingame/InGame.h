#pragma once

// What the menus, dialogs and overlays of a game have in common.

#include "core/events/Stream.h"
#include "core/text/NorvaLanguage.h"
#include "stream/GameSceneParam.h"
#include "ui/Build.h"
#include "ui/dialog/DialogMessage.h"

namespace colors {
inline constexpr Color price{227, 207, 45, 255};
}  // namespace colors

/// Dialogs that read the session's record lie on it, and end with the record.
Node* gameScreen();

/// A question that comes by itself, in the middle of play, above everything. A touch outside doesn't close it, and a
/// gamepad gives the last answer, which has the focus, only with A and X together: the player's thumb is still on A.
DialogMessage* interruptGame(Node* owner, const std::string& question, std::vector<Choice> choices);

/// A line of text on a plate that grows with it.
class Notice : public ImageView {
 public:
  static Notice* create() { return make<Notice>(); }
  bool init() override;
  void setText(const std::string& text);

 private:
  Text* label_ = nullptr;
};

// --- What several places do for the user

/// For the user's own seat, if they have one.
void insertCoin(const GameSceneParam& session);
/// Tells the game server and the other players whether microphone and speaker are open, as the options say.
void reportVoiceOptions();
void showPlayerInfo(GameSceneParam* session, int account, bool master, const char* analytics = "MuiltGameSeeUserInfo");
/// `textKey` names the seat, counted from 1.
void askToSwapSeats(const std::string& textKey, int seat);

void offerPlayTime(const GameSceneParam& session);
/// Names the extension that is on trial, and what buySerial() charges for it.
std::string serialQuestion(const ptc::gameserial& serial);
/// The purchase itself tells of a refusal.
void buySerial(const ptc::gameserial& serial);
/// Says what needs a membership, and leads to its purchase.
void offerMembershipInGame(const std::string& reason, bool svip, const char* analytics = nullptr);
