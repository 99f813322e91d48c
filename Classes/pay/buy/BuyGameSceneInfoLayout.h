#pragma once

#include "pay/buy/BuyGameSceneChargepointItem.h"
#include "protocol/WebProtocol2.h"

class BuyGameRecommendListItem;

/// A panel of the buy-game screen: a game's offers of one type, and below them what the service recommends.
class BuyGameSceneInfoLayout : public Layout {
 public:
  using Game = ptc::get_gameinfo::response::game;

  /// Whether the game has a panel of this type.
  static bool isOffered(const Game& game, BuyGameType type);

  static BuyGameSceneInfoLayout* create(const Game& game, BuyGameType type) {
    return make<BuyGameSceneInfoLayout>(game, type);
  }
  BuyGameSceneInfoLayout(Game game, BuyGameType type) : game_(std::move(game)), type_(type) {}
  bool init() override;

  BuyGameType getBuyGameType() const { return type_; }
  void RegisterFirestFocuse();
  /// After a purchase prices and coupons are others. No row comes, but one without an offer goes.
  void RefreshChargepointCouponData(const Game& game);
  /// Again with new prices, and without what is no longer recommended.
  void AddRecommendLayout(const std::string& label, const ChargePoints& recommended);

 private:
  void addFooter();
  void fill();

  Game game_;
  const BuyGameType type_;
  ListView* list_ = nullptr;
  ImageView* ground_ = nullptr;  // of the rows
  std::vector<BuyGameSceneChargepointItem*> items_;
  std::vector<BuyGameRecommendListItem*> recommended_;
  bool hasEnd_ = false;
};
