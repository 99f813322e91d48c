#pragma once

#include "core/screen/NorvaScene.h"
#include "net/MultiNetImageCache.h"
#include "ninja/store/StoreRecords.h"

class NinjaStorePage;
class Tabs;

/// The card arena's store: the service names its categories, and each has a page.
class NinjaStoreScene : public NorvaScene {
 public:
  explicit NinjaStoreScene(int gameId) : gameId_(gameId) {}
  bool init() override;
  void onEnter() override;

 private:
  using Market = ptc::NinjaStore::response;

  /// Once nothing lies above the store: a draw goes on to its end, and the user with a dialog.
  void readAnew(std::function<void()> known);
  /// `known` may be empty.
  void askForMarket(std::function<void()> known = nullptr);
  void preload(const Market& market, std::function<void()> known);
  void showMarket(const Market& market, std::function<void()> known);
  /// False when there are others.
  bool updateCategories(const Market& market);
  void addCategories(const Market& market);
  void categoryOpened();

  const int gameId_;
  bool asked_ = false;
  MultiNetImageCache pictures_;
  Tabs* categories_ = nullptr;
  Layout* market_ = nullptr;  // all that the service names
  std::vector<NinjaStorePage*> pages_;
  std::vector<std::function<void()>> unread_;  // who waits for readAnew()
};
