#pragma once

#include "protocol/WebProtocol6.h"
#include "ui/controls/Tile.h"
#include "ui/dialog/Dialog.h"

using UserTitle = ptc::GetUserTitleList::response::UserTitle;

/// The user's avatar as it looks with a title; without one for a title whose id is 0.
class ModifyUserTieleDialogItem : public Tile {
 public:
  explicit ModifyUserTieleDialogItem(UserTitle title) : title_(std::move(title)) {}
  bool init() override;

 private:
  const UserTitle title_;
};

/// The titles that the user owns, in a strip. A click puts one on.
class ModifyUserTitleDialog : public Dialog {
 public:
  ModifyUserTitleDialog(Node* parent, std::vector<UserTitle> titles) : Dialog(parent), titles_(std::move(titles)) {}
  bool init() override;

 private:
  void addCard(const UserTitle& title);
  void addArrows(Node* panel);
  /// Shows what comes after a card at the strip's edge.
  void scrollPast(const Node* card);
  void setUserTitle(int titleId, const std::string& image);

  const std::vector<UserTitle> titles_;
  ListView* strip_ = nullptr;
};
