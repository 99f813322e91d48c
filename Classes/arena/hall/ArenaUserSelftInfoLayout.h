#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol6.h"

/// One figure of the user's record.
class ArenaUserInfo : public Layout {
 public:
  static ArenaUserInfo* create(const std::string& title) { return make<ArenaUserInfo>(title); }
  explicit ArenaUserInfo(std::string title) : title_(std::move(title)) {}
  bool init() override;
  /// An empty text changes nothing.
  void setContentStr(const std::string& text);

 private:
  const std::string title_;
  Text* value_ = nullptr;
};

/// The arena's first page: the user and how he has fought here.
class ArenaUserSelftInfoLayout : public Layout {
 public:
  static ArenaUserSelftInfoLayout* create(Widget* rankingTab) { return make<ArenaUserSelftInfoLayout>(rankingTab); }
  explicit ArenaUserSelftInfoLayout(Widget* rankingTab) : rankingTab_(rankingTab) {}
  bool init() override;

  void setData(const ptc::GetArenaInfo::response::ArenaInfo::MyArenaInfo& record, const ptc::gameentity& game);

 private:
  Widget* const rankingTab_;
  std::vector<ArenaUserInfo*> boxes_;
  Button* history_ = nullptr;
};
