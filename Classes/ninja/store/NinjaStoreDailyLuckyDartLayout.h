#pragma once

#include "net/MultiNetImageCache.h"
#include "ninja/store/StoreRecords.h"
#include "ui/dialog/Dialog.h"

class NinjaStoreDailyLuckyDart;

/// Runs the draws above the board: asks the service, throws a dart for each draw, lands them on the prizes that the
/// service has named and shows the result. It also buys a new board.
class NinjaStoreDailyLuckyDartLayout : public Layout {
 public:
  NinjaStoreDailyLuckyDartLayout(int gameId, const ptc::NinjaStoreInfo1& storeInfo)
      : gameId_(gameId), storeInfo_(storeInfo) {}
  bool init() override;
  void onEnter() override;
  /// Throws the next dart.
  void update(float seconds) override;

  const std::vector<NinjaStoreDailyLuckyDart*>& getDarts() const { return darts_; }

 private:
  void startDraw(int count);
  void throwDarts(int count);
  const ptc::NinjaStoreButton& buttonOf(int count) const;
  void StartAction(int count);
  template <class Request>
  void askForDraw(const char* action, const char* timer);
  void drawn(const ptc::NinjaStoreChouOneTime::response& reply);
  void drawn(const ptc::NinjaStoreChouTenTime::response& reply);
  void AppendDart(int slot);
  void EvenStopAction(const DrawResult& result, int count);
  void showResult(const DrawResult& result, int count);
  void unblock();
  void endDraw();
  void refresh();
  void sendRefresh();
  void showNewBoard(const ptc::NinjaStoreRefresh::response& reply);

  const int gameId_;
  ptc::NinjaStoreInfo1 storeInfo_;
  int pendingDarts_ = 0;
  std::vector<NinjaStoreDailyLuckyDart*> darts_;
  RefPtr<Dialog> blocker_;  // from the start of a draw to its result
  MultiNetImageCache pictures_;
};

/// All that the page of the draw shows.
void addBoardPictures(MultiNetImageCache& batch, const ptc::NinjaStoreInfo1& board);
