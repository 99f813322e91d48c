#pragma once

#include "catalog/detail/StartRules.h"
#include "core/Base.h"

class AnyImageView;
class GameDetailInfoPage;
class GameDetailSceneBtn;
class GameDetailStartGameBtn;

/// A game's page: what can be done with it on the left, and on the right its information, videos and comments.
class GameDetailLayer : public Layer {
 public:
  static GameDetailLayer* create(int game) { return make<GameDetailLayer>(game); }
  explicit GameDetailLayer(int game) : gameId_(game) {}
  bool init() override;
  void onEnter() override;

  /// Reads the record and shows it; `then` runs only if that works.
  void GetGameInfo(std::function<void()> then = nullptr);
  /// Any number of times.
  void showGameInfo(const GameRecord& game);

 private:
  // --- The look: GameDetailLayer.cpp
  void addBackground();
  void addColumn();
  void addTabs();
  Widget* CreateBaseInfoLayout(Widget* tab);
  void addCornerButtons();
  void showTitle();
  void showColumn();
  void showLocks();
  void showFavorite();
  void showPremiumButton();
  void addPages();
  void pageViewEvent();

  // --- The way into the queue: GameDetailStart.cpp
  // These two go by the record of this moment, which is read before: time may have been bought elsewhere, or used up.
  void startPressed();
  void multiplayerPressed();
  void buyPressed();
  void explainLock() const;
  /// Takes the next of the checks, and comes back with the user's answer.
  void StartGame(StartSituation situation);
  void warnOfMobileData(std::function<void()> goOn);
  void offerTime(const std::string& question);
  /// Those that aren't switched off among the first `count`, the last one first.
  void ShowStartGameTips(size_t count, std::function<void()> then);
  void startAfterTips(const StartOrder& order);
  void StartGame(const StartOrder& order);
  void tellOfUnfinishedSave(const ptc::saveinfo& save);
  /// Takes what ChosenSave holds, and goes by the record of this moment.
  void startChosenSave();
  void SaveSceneStartGame(const SaveChoice& save);

  // --- All else that can be done: GameDetailActions.cpp
  void listenToAdverts();
  void refused(const struct ServerFailure& failure);
  void FavoritesGame();
  void GetRankList();
  void ShareGamePic();
  void idlePressed(bool byTouch);
  void offerIdlePlay();
  void getIdleGame();
  void premiumPressed();
  void GetFreeFluxer();
  void BuyGame();
  void savesPressed();
  void openSaves() const;

  const int gameId_;
  GameRecord game_;
  bool hasRecord_ = false;
  bool hasTouchScreen_ = false;
  std::optional<SaveChoice> chosenSave_;   ///< until the record has come: if it doesn't, "start" takes it
  std::optional<SaveChoice> refusedSave_;  ///< for lack of time, which the user may buy before they come back
  std::string shareUrl_;
  RefPtr<Widget> focusOnReturn_;

  AnyImageView* background_ = nullptr;
  AnyImageView* cover_ = nullptr;
  Text* title_ = nullptr;
  ImageView* memberMark_ = nullptr;
  Button* memberTips_ = nullptr;
  GameDetailStartGameBtn* start_ = nullptr;
  GameDetailSceneBtn *buy_ = nullptr, *multiplayer_ = nullptr, *saves_ = nullptr, *favorite_ = nullptr;
  ImageView* premiumHint_ = nullptr;
  Button *premium_ = nullptr, *share_ = nullptr;

  /// addTabs() has a row for each.
  struct Tab {
    std::string title;
    bool (*isThere)(const GameRecord& game);
    /// Gets its own tab and those beside it, for the focus; null where there is none.
    std::function<Widget*(Widget* tab, Widget* left, Widget* right)> createPage;
    /// Called whenever the page comes on show: it asks for what is missing.
    std::function<void(Widget* page, int game)> load;

    Button* button = nullptr;
    Node* bar = nullptr;
    Widget* page = nullptr;  ///< null for what the game doesn't have
  };
  std::vector<Tab> tabs_;
  PageView* pages_ = nullptr;
  GameDetailInfoPage* info_ = nullptr;
};
