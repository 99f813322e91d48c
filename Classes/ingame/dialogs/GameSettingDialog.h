#pragma once

#include "ingame/dialogs/GameDialog.h"
#include "ui/controls/SettingBtn.h"

/// Size, quality and frame rate of the running stream, and the length of saved videos. Nothing counts before "yes".
class GameSettingDialog : public GameDialog {
 public:
  static GameSettingDialog* create(const GameSceneParam* session) { return make<GameSettingDialog>(session); }
  explicit GameSettingDialog(const GameSceneParam* session);
  bool init() override;

 private:
  struct Choices {
    int size, quality, autoBitrate, fps, videoLength;
  };

  Choices stored() const;
  /// `allows` may refuse a value.
  std::vector<SettingBtn*> addRow(const std::string& title, const std::string& explanation,
                                  const std::vector<SettingOption>& options, int& choice,
                                  std::function<bool(int)> allows = nullptr);
  void addSizeRow();
  void addQualityRow();
  /// Says what needs a membership. False.
  bool refuse(const std::string& reason, bool svip);
  void confirm();

  const bool premium_;  // has settings of its own for each game
  const int game_;
  const StreamChoices choices_;
  Choices chosen_;
  ListView* rows_ = nullptr;
};
