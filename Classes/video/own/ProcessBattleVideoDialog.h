#pragma once

#include "ui/controls/GameVieoMoreOptionDilaogItem.h"
#include "video/VideoNameDialog.h"
#include "video/own/MyArenaVideoScene.h"

/// Plays one of the battles that a player has kept.
void playOwnBattle(const BattleVideos& videos, int index);

using ProcessBattleVideoDialogItem = GameVieoMoreOptionDilaogItem;

/// Goes as soon as it has a name.
class UpdateVideoNameDialog : public VideoNameDialog {
 public:
  static UpdateVideoNameDialog* create(const std::string& name, OnName onName) {
    return make<UpdateVideoNameDialog>(name, std::move(onName));
  }
  UpdateVideoNameDialog(std::string name, OnName onName) : name_(std::move(name)), onName_(std::move(onName)) {}
  bool init() override;

 private:
  const std::string name_;
  const OnName onName_;
};

/// What the user can do with one of his battle videos: see, share, rename, delete.
class ProcessBattleVideoDialog : public Dialog {
 public:
  /// The list is the owner's, with whom all that starts here ends.
  static ProcessBattleVideoDialog* create(Node* owner, BattleVideos& videos, int index) {
    return make<ProcessBattleVideoDialog>(owner, &videos, index);
  }
  ProcessBattleVideoDialog(Node* owner, BattleVideos* videos, int index)
      : owner_(owner), videos_(videos), index_(index) {}
  bool init() override;

 private:
  void share() const;
  void rename() const;
  void erase() const;

  Node* const owner_;
  BattleVideos* const videos_;
  const int index_;
};
