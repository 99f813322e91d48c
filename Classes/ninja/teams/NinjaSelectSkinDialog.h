#pragma once

#include "core/Base.h"
#include "ninja/cards/NinjaRules.h"
#include "ui/dialog/Dialog.h"

class NinjaListItemLayout;

/// Asks in which of its skins a ninja joins the team.
class NinjaSelectSkinDialog : public Dialog {
 public:
  static NinjaSelectSkinDialog* create(Node* parent, const Ninja& ninja, bool forHelper, int game) {
    return make<NinjaSelectSkinDialog>(parent, ninja, forHelper, game);
  }
  NinjaSelectSkinDialog(Node* parent, Ninja ninja, bool forHelper, int game)
      : Dialog(parent), ninja_(std::move(ninja)), forHelper_(forHelper), game_(game) {}
  bool init() override;

  /// Gets the selected card, or null. The dialog stays open unless the function dismisses it.
  void setOnConfirm(std::function<void(const NinjaListItemLayout*)> confirm) { onConfirm_ = std::move(confirm); }

 private:
  void select(NinjaListItemLayout* card);
  void describe(const std::string& upper, const std::string& lower);

  const Ninja ninja_;
  const bool forHelper_;
  const int game_;
  std::function<void(const NinjaListItemLayout*)> onConfirm_;
  NinjaListItemLayout* selected_ = nullptr;
  Layout* info_ = nullptr;
  Text *upper_ = nullptr, *lower_ = nullptr;
};
