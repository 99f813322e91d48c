#pragma once

#include "core/Base.h"
#include "core/screen/NorvaScene.h"
#include "ninja/cards/NinjaRules.h"

/// The user's ninjas of one game: recruiting, levelling up, skins. The service decides what can be done.
class MyNinjaScene : public NorvaScene, public TableViewDataSource {
 public:
  MyNinjaScene(int game, int /*arena*/) : game_(game) {}
  bool init() override;
  void onEnter() override;

  Size cellSizeForTable(TableView*) override { return {145, 126}; }
  ssize_t numberOfCellsInTableView(TableView*) override { return std::ssize(skins_); }
  TableViewCell* tableCellAtIndex(TableView* table, ssize_t index) override;

 private:
  void addPanel();
  void addButtons();
  /// `known` may be empty.
  void getNinJaList(std::function<void()> known = nullptr);
  void setListViewData(const std::vector<Ninja>& ninjas);
  void addRows(const std::vector<Ninja>& ninjas);
  void bringShownIntoView();
  void showNothing();
  void ShowNinjaInfo();
  void ShowNinjaInfo(const NinjaSkin& skin);
  void showButtons();
  void scrollStripTo(const Rect& tile);
  void buySkin();
  void NinjaLevelUp();
  std::string groundPicture() const;

  const int game_;
  std::string lastReply_;
  Ninja shown_;
  std::vector<NinjaSkin> skins_;  // of the shown one, as the strip has them
  std::string pictureFile_;       // empty until the panel's picture has come

  ListView* list_ = nullptr;
  TableView* strip_ = nullptr;
  Layout* panel_ = nullptr;
  ImageView* ground_ = nullptr;
  AnyImageView* picture_ = nullptr;
  Text *name_ = nullptr, *ultraSkill_ = nullptr, *skill_ = nullptr, *levelLabel_ = nullptr, *souls_ = nullptr;
  Layout *stars_ = nullptr, *soulsRow_ = nullptr;
  ProgressSprite* soulsBar_ = nullptr;
  Button *buySkin_ = nullptr, *getSouls_ = nullptr, *levelUp_ = nullptr, *recruit_ = nullptr;
};
