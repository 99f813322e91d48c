#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol1.h"

/// The notice of one message. Sounds, stays for a while, and opens the chat when it is clicked.
class RightBottomMessageTips : public Layout {
 public:
  static RightBottomMessageTips* create(const ptc::userinfo& sender, const std::string& preview, bool inGame) {
    return make<RightBottomMessageTips>(sender, preview, inGame);
  }
  RightBottomMessageTips(ptc::userinfo sender, std::string preview, bool inGame)
      : sender_(std::move(sender)), preview_(std::move(preview)), inGame_(inGame) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  void addHint();

  const ptc::userinfo sender_;
  const std::string preview_;
  const bool inGame_;
  int sound_ = -1;
};
