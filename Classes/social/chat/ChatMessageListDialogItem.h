#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/Build.h"
#include "ui/controls/Tile.h"

class Avatar;

/// A message in its bubble: the user's own on the right, a partner's on the left.
class ChatMessageListDialogItem : public Tile {
 public:
  static constexpr float width = 1304;

  static ChatMessageListDialogItem* create(const ptc::ChatMessageEntity& message, const ptc::userinfo& sender) {
    return make<ChatMessageListDialogItem>(message, sender);
  }
  ChatMessageListDialogItem(ptc::ChatMessageEntity message, ptc::userinfo sender)
      : message_(std::move(message)), sender_(std::move(sender)), own_(message_.get_isSelf() == 1) {}
  bool init() override;

  void setAvatarClick(OnClick onClick);
  bool isPlaying() const { return playing_.node && playing_.node->isVisible(); }

 private:
  /// A place so far from the edge at the row's side.
  Place fromSide(float distance, float y, float anchorY, Size size = {}) const;
  Text* addBody(const std::string& text, float fontSize, float y);

  // Each fills the bubble and gives its size.
  Size addText();
  Size addVoice();
  Size DisplayInviteLayout();
  Size addActionCard();

  void addSendState(Size bubble);
  void showPlaying(int seconds);
  void stopVoicePlayStatusAnim();

  ptc::ChatMessageEntity message_;
  const ptc::userinfo sender_;
  const bool own_;
  Layout* content_ = nullptr;
  Avatar* avatar_ = nullptr;
  ImageView* voiceIcon_ = nullptr;
  SceneFile playing_;
};

/// Whether a click may run the action that a message names. Only the service may open addresses and the like.
bool mayRunAction(int action, int sender);
