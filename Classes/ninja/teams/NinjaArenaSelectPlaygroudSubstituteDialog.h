#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol1.h"
#include "ui/Build.h"
#include "ui/dialog/Dialog.h"

class AnyImageView;

/// The playground and the substitute of the user's teams. A choice is in the configuration at once, and with the
/// service when it is confirmed.
class NinjaArenaSelectPlaygroudSubstituteDialog : public Dialog {
 public:
  /// Lists and configuration outlive the dialog, which keeps them up to date.
  NinjaArenaSelectPlaygroudSubstituteDialog(Node* parent, std::vector<ptc::NinjaPlaygroud>* playgrounds,
                                            std::vector<ptc::NinjaSub>* substitutes, ptc::NinjaTeamConfig* config,
                                            int game)
      : Dialog(parent), playgrounds_(playgrounds), substitutes_(substitutes), config_(config), game_(game) {}
  bool init() override;

 private:
  struct Slot {
    AnyImageView* picture = nullptr;
    Text* name = nullptr;
  };
  static Slot addSlot(Node* panel, float x, float width, const std::string& standIn, OnClick onClick);
  void showChoice();
  void LoadNewInfo(std::function<void()> known = nullptr);
  void SaveConfig();

  std::vector<ptc::NinjaPlaygroud>* const playgrounds_;
  std::vector<ptc::NinjaSub>* const substitutes_;
  ptc::NinjaTeamConfig* const config_;
  const int game_;
  Slot substitute_, playground_;
};
