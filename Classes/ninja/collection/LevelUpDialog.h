#pragma once

#include "core/Base.h"
#include "ui/Build.h"
#include "ui/dialog/Dialog.h"

/// A large star, over which a light sweeps from the event `light_start_action` on.
class BigStarLayout : public Layout {
 public:
  static BigStarLayout* create() { return make<BigStarLayout>(); }
  bool init() override;
  void LightStar();

 private:
  ImageView* light_ = nullptr;
};

/// Celebrates a new star: the others make room, and it drops in beside them.
class LevelUpDialog : public Dialog {
 public:
  /// `stars` are those before the upgrade.
  LevelUpDialog(Node* parent, int stars) : Dialog(parent), stars_(stars) {}
  bool init() override;
  void onEnter() override;

 private:
  Place newStarPlace() const;
  void dropStar();
  void land();

  const int stars_;
  ImageView* ground_ = nullptr;
  Layout* row_ = nullptr;
  ImageView* falling_ = nullptr;
  bool landed_ = false;
};
