#pragma once

#include "social/FormDialog.h"

/// Follows a player with a greeting, and a message of the user's if they want.
class FollowDialog : public FormDialog {
 public:
  static FollowDialog* create(int account, bool fromChat) { return make<FollowDialog>(account, fromChat); }
  FollowDialog(int account, bool fromChat) : account_(account), fromChat_(fromChat) {}
  bool init() override;

 private:
  void follow(const std::string& message);

  const int account_;
  const bool fromChat_;
};
