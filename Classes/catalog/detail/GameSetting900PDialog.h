#pragma once

#include "catalog/detail/PremiumChoice.h"
#include "ui/controls/SettingBtn.h"
#include "ui/dialog/Dialog.h"

/// How one game is streamed in the premium mode, and what that takes. Nothing is stored before the user says yes.
class GameSetting900PDialog : public Dialog {
 public:
  static GameSetting900PDialog* create(const GameRecord& game, Node* parent = nullptr) {
    return make<GameSetting900PDialog>(game, parent);
  }
  GameSetting900PDialog(GameRecord game, Node* parent)
      : Dialog(parent), game_(std::move(game)), choice_(PremiumChoice::stored(game_.get_game_id())) {}
  bool init() override;

 private:
  void addRows();
  void addRow(const std::string& label, const std::string& explanation, int& chosen,
              const std::vector<SettingOption>& options);
  void ShowSelectResult();
  void apply();

  const GameRecord game_;
  PremiumChoice choice_;
  Text* summary_ = nullptr;
  ListView* rows_ = nullptr;
};
