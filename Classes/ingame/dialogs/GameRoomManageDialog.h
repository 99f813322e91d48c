#pragma once

#include "ingame/dialogs/GameRoomDialog.h"

class TextInput;

/// The room for those who play in it. Its master, with SVIP, may change name and password.
class GameRoomManageDialog : public GameRoomDialog {
 public:
  static GameRoomManageDialog* create(GameSceneParam* session) { return make<GameRoomManageDialog>(session); }
  explicit GameRoomManageDialog(GameSceneParam* session);
  bool init() override;

 private:
  void addPasswordRow(Node* panel);
  void takeRoomInfo(const DiriziDara::NlsRoomInfo& info);
  void updatePasswd();
  void changePassword();
  void confirm();

  const bool master_, canEdit_;
  std::string shownName_;  // until the user edits it
  std::string roomPasswd_;
  std::optional<std::string> editedPasswd_;  // not sent yet
  TextInput* name_ = nullptr;
  Layout* slots_ = nullptr;
  Text* noPassword_ = nullptr;
  Text* time_ = nullptr;
};
