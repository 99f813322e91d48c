#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol2.h"

/// What others search for and play, for as long as the user has typed nothing.
class HotSearchNPlayList : public ListView {
 public:
  static HotSearchNPlayList* create() { return make<HotSearchNPlayList>(); }
  bool init() override;
  void onEnter() override;

 private:
  void loadHotSearch(const ptc::hotsearch::response::Tags& tags);
  void loadHotPlay(const std::vector<ptc::gameentity>& games);
  void showAllWords(const std::vector<std::string>& words);

  Layout* words_ = nullptr;
  bool hasGames_ = false;
};
