#pragma once

#include <array>

#include "core/Base.h"
#include "ui/dialog/Dialog.h"

/// Leads a new user through the first team: points at cards of the grid, and follows the screen's steps.
class FirestEnterSelectNinjaDialog : public Dialog {
 public:
  FirestEnterSelectNinjaDialog(Node* parent, TableView* grid) : Dialog(parent), grid_(grid) {}
  bool init() override;
  void SelectNinjaSetp(int step);

 private:
  void setDialogKeyListener();

  TableView* const grid_;
  ImageView* picture_ = nullptr;
  std::array<Widget*, 4> buttons_{};  // over the lead, the two helpers, and all
};

/// Of the card in a cell of the grid.
constexpr int cardTag = 1;
/// Null when the grid shows no such cell.
Widget* cardAt(TableView* grid, int index);

bool isTeamGuideDue();
/// While a guide leads on the screen, a dialog on the way has no way back, and no shade over the guide's words.
void keepOpenForTeamGuide(Dialog* dialog, const Node* screen);
