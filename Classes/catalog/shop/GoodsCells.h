#pragma once

// The cells of the shop. Goods without information show an empty frame.

#include "protocol/WebProtocol8.h"
#include "ui/Build.h"
#include "ui/controls/Tile.h"

using ShopTab = ptc::GetShopCenterTaps::response::TapsGoodsType;

enum GoodsWeight { GOODS_NEW = 1, GOODS_RECOMMENDED = 2, GOODS_OWNED = 3 };

/// What is left to pay of a discounted price, in percent and rounded up; nothing without a discount.
std::optional<int> paidPercent(const ptc::chargepoint_entity& offer);

class GoodsCell : public Tile {
 public:
  bool init() override;
  void setData(const ptc::GoodsType& goods, const ShopTab& tab);

 protected:
  explicit GoodsCell(Size size) : size_(size) {}
  /// Into an empty content node.
  virtual void show(const ptc::GoodsInfo& info, const ptc::chargepoint_entity& offer) = 0;
  virtual void onClick() = 0;

  void addWidePicture(const std::string& url, float height);
  void addFlag(int weight);
  /// That it is owned, or its price in gold beside the full one if that is higher; smaller where the room is too
  /// narrow.
  void addPrice(const ptc::chargepoint_entity& offer, const Place& place, float room);
  /// Tells the user why not.
  bool canBeBought() const;

  ptc::GoodsType goods_;
  ShopTab tab_;
  Node* content_ = nullptr;

 private:
  const Size size_;
};

/// A head frame around the user's own avatar.
class GameShopListItemLayout : public GoodsCell {
 public:
  static GameShopListItemLayout* create() { return make<GameShopListItemLayout>(); }
  GameShopListItemLayout() : GoodsCell({317, 353}) {}

 protected:
  void show(const ptc::GoodsInfo& info, const ptc::chargepoint_entity& offer) override;
  void onClick() override;
};

/// A skin of the profile page.
class GameShopSkipListItemLayout : public GoodsCell {
 public:
  static GameShopSkipListItemLayout* create() { return make<GameShopSkipListItemLayout>(); }
  GameShopSkipListItemLayout() : GoodsCell({638, 419}) {}

 protected:
  void show(const ptc::GoodsInfo& info, const ptc::chargepoint_entity& offer) override;
  void onClick() override;
};

/// A game, a pack or anything else that is sold on another screen or in another shop.
class GameShopAboutListItemLayout : public GoodsCell {
 public:
  static GameShopAboutListItemLayout* create() { return make<GameShopAboutListItemLayout>(); }
  GameShopAboutListItemLayout() : GoodsCell({410, 290}) {}

 protected:
  void show(const ptc::GoodsInfo& info, const ptc::chargepoint_entity& offer) override;
  void onClick() override;

 private:
  void showGame(const ptc::GoodsInfo& info, const ptc::chargepoint_entity& offer);
  void showPack(const ptc::GoodsInfo& info, const ptc::chargepoint_entity& offer);
  void showOther(const ptc::GoodsInfo& info);
  /// As wide as the text on its right leaves it.
  void addName(const std::string& name, const Text* beside);
  /// The flag, and that it is owned or not for sale. Null when it has a price.
  Text* addState(int weight, int price);
  Text* addPriceLine(const std::string& text);
};
