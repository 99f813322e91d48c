#pragma once

#include "catalog/detail/GameRecord.h"
#include "protocol/WebProtocol5.h"
#include "ui/dialog/Dialog.h"

/// The last save never arrived. The user may pick another, or have the game server's backup made into one.
class SaveUploadFaileDialog : public Dialog {
 public:
  static SaveUploadFaileDialog* create(const ptc::saveinfo& save, const GameRecord& game, Node* page) {
    return make<SaveUploadFaileDialog>(save, game, page);
  }
  SaveUploadFaileDialog(ptc::saveinfo save, GameRecord game, Node* page)
      : Dialog(page), save_(std::move(save)), game_(std::move(game)) {}
  bool init() override;

 private:
  void recover();
  void takeAnswer(const ptc::RecoveryTempSave::response& reply);

  const ptc::saveinfo save_;
  const GameRecord game_;
};
