#pragma once

#include "core/Base.h"
#include "ninja/cards/NinjaRules.h"
#include "ui/controls/Tile.h"

class NinjaPortrait;

/// A skin's thumbnail, with how long it is owned or what it costs.
class NinjaSkinItem : public Tile {
 public:
  explicit NinjaSkinItem(int game) : game_(game) {}
  bool init() override;
  void setData(const Ninja& ninja, const NinjaSkin& skin);

 private:
  const int game_;
  NinjaPortrait* portrait_ = nullptr;
  RichText* status_ = nullptr;
};
