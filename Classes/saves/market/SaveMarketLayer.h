#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol2.h"
#include "saves/SaveRules.h"

class SerialDetails;
struct Sale;
class TabColumn;

/// The serials in a column, and beside it the one that is selected.
class SaveMarketLayer : public Layer {
 public:
  using Game = ptc::get_gameinfo::response::game;
  explicit SaveMarketLayer(const Game& game) : game_(game) {}
  bool init() override;
  void onEnter() override;

 private:
  using Choice = std::function<bool(const Serial&)>;
  /// Selects the serial that is wanted, or else the default one.
  void getSaveList(Choice isWanted, std::function<void()> then = nullptr);
  /// The same, with the selected one.
  void readAnew(std::function<void()> then = nullptr);
  void showSerials(const std::vector<Serial>& serials, const Choice& isWanted);
  void updateMarks();
  void showInfo(int index, bool keepFocus);
  void readRedDot(const Serial& serial);
  const Serial& selected() const;
  int shownOffer() const;

  void act(SerialAction action);
  void setdefaultSerial(int serialId);
  void TrySave(const Serial& serial);
  void startTrial(int chargePoint);
  void startTrial(const Game& game, int chargePoint);
  void offer(const Serial& serial);
  void takePurchase(const Sale& bought);
  void askToMakeDefault();
  void report(int action, int serialId) const;

  const Game game_;
  std::vector<Serial> serials_;
  TabColumn* column_ = nullptr;
  SerialDetails* details_ = nullptr;
  std::function<void()> afterPurchase_;  // once the list has come anew
  bool firstEntry_ = true;
};
