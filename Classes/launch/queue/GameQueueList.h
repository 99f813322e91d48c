#pragma once

#include <array>

#include "streaming/LobbyRecords.h"
#include "ui/controls/Tile.h"

class AnyImageView;
class Avatar;
class LabelFadeout;
class NameRow;

/// One of those who wait. As the panels slide away it fades, and its avatar flies into a column at the list's edge.
class GameQueueListItem : public Tile {
 public:
  explicit GameQueueListItem(int index) : index_(index) {}
  bool init() override;
  void ResetContent(const DiriziDara::NlsOneRegionDetail::QueuedUser& user);

 protected:
  bool onTouchBegan(const Touch& touch, Event& event) override;

 private:
  void slide(float progress);

  const int index_;
  int account_ = -1, touched_ = -1;  // another may take the place below a finger
  Layout* fading_ = nullptr;
  AnyImageView* picture_ = nullptr;
  ImageView* roomIcon_ = nullptr;
  Avatar* avatar_ = nullptr;
  NameRow* name_ = nullptr;
  LabelFadeout* motto_ = nullptr;
};

/// The first six of the user's queue, asked for every three seconds.
class GameQueueList : public Layout {
 public:
  static GameQueueList* create() { return make<GameQueueList>(); }
  bool init() override;
  void onEnter() override;
  void update(float seconds) override;

 private:
  void show(const DiriziDara::NlsOneRegionDetail& detail);
  void showRegionName(const std::string& name);

  Text *regionName_ = nullptr, *tips_ = nullptr;
  std::array<GameQueueListItem*, 6> rows_{};
  bool refused_ = false;  // which is told once
};
