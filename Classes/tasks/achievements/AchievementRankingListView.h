#pragma once

#include "ui/controls/Tile.h"

/// One ranked player. Filled once; what a click does is the caller's.
class AchievementRankingItem : public Tile {
 public:
  static AchievementRankingItem* create() { return make<AchievementRankingItem>(); }
  bool init() override;

  /// 0: the score is the week's; 1: the total.
  void setType(int type);
  /// Counted from 0.
  void setRanking(int place);
  /// `vipGrade` 1: VIP; 2: SVIP. The medals are counted by grade, the highest first.
  void setItemProperty(int place, const std::string& avatar, const std::string& titleImage, int vipGrade,
                       int faithLevel, const std::string& faithIcon, const std::string& nickname, int level,
                       const std::vector<int>& medals, const std::string& score);

 private:
  ImageView* badge_ = nullptr;
  Text *place_ = nullptr, *scoreTitle_ = nullptr, *score_ = nullptr;
};

/// The best players by their achievements, below a header with the user's own score and place.
class AchievementRankingListView : public ListView {
 public:
  static AchievementRankingListView* create() { return make<AchievementRankingListView>(); }
  bool init() override;

  void pushAchievementRanking(AchievementRankingItem* row) { pushBackItem(row); }
  void setAchievementRankingProperty(const std::string& score, const std::string& ranking);
  void setRankingVisible(bool visible) { own_->setVisible(visible); }
  void setTipVisible(bool visible) { tip_->setVisible(visible); }
  /// The caller's note that it has asked for the rows.
  bool isInit() const { return filled_; }
  void setInit(bool filled) { filled_ = filled; }

 private:
  Layout* own_ = nullptr;
  Text *tip_ = nullptr, *score_ = nullptr, *ranking_ = nullptr;
  bool filled_ = false;
};
