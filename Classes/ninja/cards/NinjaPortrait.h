#pragma once

#include "core/Base.h"
#include "ninja/cards/NinjaRules.h"

class AnyImageView;

/// A ninja's head and chest on the ground of a tier. Square, and placed by its middle.
class NinjaPortrait : public ImageView {
 public:
  static NinjaPortrait* create(float side, float badgeSide = 0) { return make<NinjaPortrait>(side, badgeSide); }
  NinjaPortrait(float side, float badgeSide) : side_(side), badgeSide_(badgeSide) {}
  bool init() override;

  void show(const NinjaSkin& skin, int tier);
  /// In the skin that it wears, with the badge of its type.
  void showHelper(const Ninja& helper, int tier);
  /// This picture alone.
  void showEmpty(const std::string& picture);

 private:
  void SetAvatarBk(int tier);

  const float side_, badgeSide_;
  AnyImageView* face_ = nullptr;
  ImageView* badge_ = nullptr;
};
