#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/dialog/Dialog.h"

class PagedGrid;

/// Who has played a game lately, and what they do now.
class GameDetailLastPlayDialog : public Dialog {
 public:
  static GameDetailLastPlayDialog* create(int game) { return make<GameDetailLastPlayDialog>(game); }
  explicit GameDetailLastPlayDialog(int game) : game_(game) {}
  bool init() override;
  void onEnter() override;

 private:
  void GetLastPlayHttp();
  void setData(const std::vector<ptc::GameRankEntity>& players);

  const int game_;
  std::vector<ptc::GameRankEntity> players_;
  PagedGrid* grid_ = nullptr;
};
