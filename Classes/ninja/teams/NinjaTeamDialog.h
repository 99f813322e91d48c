#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol1.h"
#include "ui/controls/Tile.h"
#include "ui/dialog/Dialog.h"

/// A team's lead and helpers, or three empty places.
class NinjaTeamDialogItem : public Tile {
 public:
  static NinjaTeamDialogItem* create(const ptc::NinjaTeamEntity& team, const std::string& label) {
    return make<NinjaTeamDialogItem>(team, label);
  }
  NinjaTeamDialogItem(ptc::NinjaTeamEntity team, std::string label)
      : team_(std::move(team)), label_(std::move(label)) {}
  bool init() override;
  bool isEmpty() const { return team_.get_lead().get_ninja_id() < 1; }

 private:
  const ptc::NinjaTeamEntity team_;
  const std::string label_;
};

/// The user's teams: to fight with one, or to choose where a new one is kept.
class NinjaTeamDialog : public Dialog {
 public:
  /// The configuration outlives the dialog, and gets the playground and substitute that are chosen from here.
  NinjaTeamDialog(Node* parent, ptc::NinjaTeamConfig* config, ptc::gameentity game, bool forSaving, int gameId)
      : Dialog(parent), config_(config), game_(std::move(game)), forSaving_(forSaving), gameId_(gameId) {}
  bool init() override;

  /// Gets 0 for the last team, 1 for A, 2 for B. The dialog stays open unless the function dismisses it.
  void setCallback(std::function<void(int)> callback) { onChoice_ = std::move(callback); }

 private:
  NinjaTeamDialogItem* addTeam(int number, const ptc::NinjaTeamEntity& team, const char* label, float x);
  void buildForSaving();
  void buildForFighting();
  void MoreOption();

  ptc::NinjaTeamConfig* const config_;
  const ptc::gameentity game_;
  const bool forSaving_;
  const int gameId_;
  std::function<void(int)> onChoice_;
  std::vector<ptc::NinjaPlaygroud> playgrounds_;
  std::vector<ptc::NinjaSub> substitutes_;
  Layout* panel_ = nullptr;
};
