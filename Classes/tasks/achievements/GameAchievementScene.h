#pragma once

#include "core/screen/NorvaScene.h"
#include "tasks/achievements/AchievementLevel.h"

class AchievementRankingListView;
class AnyImageView;
class PersonalAchievementListView;
class TabColumn;

/// An account's medals, the rankings of all, and their rules. The service says which of these there are.
class GameAchievementScene : public NorvaScene {
 public:
  explicit GameAchievementScene(int accountId) : accountId_(accountId) {}
  bool init() override;

 private:
  struct Page {
    std::string type;
    Widget* view;
    std::function<void(const Achievements&)> fill;
    bool asked = false;
  };

  void showTabs(const ptc::GetAchievementTabs::response& reply);
  void open(Page& page);
  void switchListView(const Widget* view);
  void showMedals(PersonalAchievementListView* list, const Achievements& data);
  void showRules(const Achievements& data);

  const int accountId_;
  TabColumn* column_ = nullptr;
  AnyImageView* rules_ = nullptr;
  std::vector<Page> pages_;
  std::vector<Page*> tabs_;
};
