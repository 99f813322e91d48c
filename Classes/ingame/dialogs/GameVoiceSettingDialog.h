#pragma once

#include <set>

#include "ingame/dialogs/GameDialog.h"

/// When the user gets chat messages, and from whom.
class GameVoiceSettingDialog : public GameDialog {
 public:
  static GameVoiceSettingDialog* create() { return make<GameVoiceSettingDialog>(); }
  bool init() override;

 private:
  Widget* addGroup(Node* panel, const std::string& title, char code, Point center);
  void confirm();

  int mode_ = 0;
  std::set<char> groups_, shownGroups_;  // the service's relation codes; those that have no button here are kept
};
