#pragma once

#include "core/screen/NorvaScene.h"
#include "protocol/WebProtocol1.h"
#include "ui/dialog/Dialog.h"

class PagedGrid;

/// The user's invite code, whom it has brought, and what that has earned.
class InviteScene : public NorvaScene {
 public:
  bool init() override;
  void onEnter() override;

 private:
  void addButtons();
  /// `known` may be empty.
  void getData(std::function<void()> known = nullptr);
  void offerAwards();
  void showTasksOf(int guest);
  void showFigures();
  void open(const ptc::InviteAccountInfo& account);

  std::optional<ptc::InviteSelfInfo> own_;
  ptc::InviteReward reward_;
  std::vector<ptc::InviteAccountInfo> invited_;
  Layout* figures_ = nullptr;
  PagedGrid* list_ = nullptr;
  ImageView* emptyHint_ = nullptr;
  RefPtr<Dialog> dialog_;
  std::function<void()> openAgain_;  // the same with the latest figures
};
