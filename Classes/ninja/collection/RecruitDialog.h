#pragma once

#include "core/Base.h"
#include "ninja/cards/NinjaRules.h"
#include "ui/dialog/Dialog.h"

class ShatterSprite;

/// Celebrates a new ninja, or a new tier: its grey picture breaks away from its card.
class RecruitDialog : public Dialog {
 public:
  static RecruitDialog* create(Node* parent, const Ninja& ninja, const std::string& pictureFile,
                               const std::string& groundFile, int game) {
    return make<RecruitDialog>(parent, ninja, pictureFile, groundFile, game);
  }
  RecruitDialog(Node* parent, Ninja ninja, std::string pictureFile, std::string groundFile, int game)
      : Dialog(parent),
        ninja_(std::move(ninja)),
        pictureFile_(std::move(pictureFile)),
        groundFile_(std::move(groundFile)),
        game_(game) {}
  bool init() override;
  void onEnter() override;

  /// The picture on its ground, in grey. Null unless both are there and of one size.
  static RefPtr<Image> CopoundImage(const Image* ground, const Image* picture);

 private:
  void reveal();
  void shine();

  Ninja ninja_;
  const std::string pictureFile_, groundFile_;
  const int game_;
  ImageView* firstZoom_ = nullptr;
  ImageView* secondZoom_ = nullptr;
  ImageView* flash_ = nullptr;
  ImageView* rays_ = nullptr;
  ShatterSprite* grey_ = nullptr;
  bool revealed_ = false;
};
