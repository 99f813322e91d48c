#pragma once

#include "social/Relations.h"

/// Gives two buttons their titles and their work by how the user stands to a player, and carries out what their
/// dialogs ask for. They stay without titles until the service has answered, and for the user's own account.
class RelationButtons : public Node {
 public:
  /// The record may be filled later; it outlives this node.
  RelationButtons(int account, const ptc::userinfo& player, RelationPlace place, Button* first, Button* more)
      : account_(account), player_(player), place_(place), first_(first), more_(more) {}
  bool init() override;

  void updateRelationship();
  void openChat() const;

 private:
  void show(Relation relation);
  void showMore();

  const int account_;
  const ptc::userinfo& player_;
  const RelationPlace place_;
  Button *const first_, *const more_;
  Relation shown_ = Relation::none;
  std::vector<std::string> entries_;  // of the menu
};
