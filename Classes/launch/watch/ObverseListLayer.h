#pragma once

#include <map>

#include "core/Events.h"
#include "core/Screens.h"
#include "core/screen/NorvaScene.h"
#include "launch/watch/Watching.h"

class LobbyRefresh;
class ObverseGameCateList;
class ObverseGameList;
class TabColumn;

namespace events {
/// The list is to show this series.
inline constexpr EventOf<Series> OBVERSELISTSCENE_UPDATE{"OBVERSELISTSCENE_UPDATE"};
}  // namespace events

/// Those who play one game.
Series seriesOfTitle(int game);

/// The games that others play now, by the service's series or by title.
class ObverseListLayer : public Layer {
 public:
  /// With both, only that game in those regions.
  ObverseListLayer(std::vector<int> regions, int game) : givenRegions_(std::move(regions)), givenGame_(game) {}
  bool init() override;
  void onEnter() override;

  /// A step back: to the titles, to the tabs, off the screen.
  void Exit();

 private:
  void showTabs(std::vector<Series> series);
  void changeSeries(const Series& series);
  void loadAdvertPositions();
  std::optional<int> askRegions();
  void takeAnswer(const DiriziDara::NlsObservableGameList& answer);
  void showArrived();
  void showGames();
  void focusList();
  bool showsTitles() const;

  const std::vector<int> givenRegions_;
  const int givenGame_;
  bool entered_ = false, jumpToTop_ = true;
  std::optional<Series> series_;
  std::vector<ObservableGame> arriving_, games_;  // of all series
  std::map<std::string, AdEntity> adverts_;       // by series; on phones only

  LobbyRefresh* refresh_ = nullptr;
  TabColumn* tabs_ = nullptr;
  ObverseGameList* gameList_ = nullptr;
  ObverseGameCateList* titleList_ = nullptr;
  Node *nothing_ = nullptr, *tooSlow_ = nullptr;
};

class ObverseListScene : public NorvaScene, public ScreenOfKind {
 public:
  explicit ObverseListScene(std::vector<int> regions = {}, int game = -1)
      : ScreenOfKind(ScreenKind::observeList), regions_(std::move(regions)), game_(game) {}
  bool init() override;

 private:
  bool showsAll() const { return regions_.empty() || game_ < 1; }

  const std::vector<int> regions_;
  const int game_;
};
