#pragma once

#include "core/screen/NorvaScene.h"

class PagedGrid;

/// The choice of the game or extension that a coupon is used for.
class CouponGameListScene : public NorvaScene {
 public:
  explicit CouponGameListScene(ptc::CardTickEntity coupon, std::vector<ptc::ModEntityForCoupon> mods = {})
      : coupon_(std::move(coupon)), mods_(std::move(mods)) {}
  bool init() override;
  void onEnter() override;

 private:
  void getGameList();
  void choose(const ptc::gameentity& game);
  void exchangetGame(int game);

  const ptc::CardTickEntity coupon_;
  const std::vector<ptc::ModEntityForCoupon> mods_;
  std::vector<ptc::gameentity> games_;
  PagedGrid* grid_ = nullptr;
};
