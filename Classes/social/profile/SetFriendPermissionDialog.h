#pragma once

#include "ui/dialog/Dialog.h"

/// Which kinds of players may do something: be announced with their messages, or see the user's page.
class SetFriendPermissionDialog : public Dialog {
 public:
  enum class Subject { messages, profile };

  static SetFriendPermissionDialog* create(Subject subject) { return make<SetFriendPermissionDialog>(subject); }
  explicit SetFriendPermissionDialog(Subject subject) : forMessages_(subject == Subject::messages) {}
  bool init() override;

 private:
  void submit(const std::string& permitted);

  const bool forMessages_;
};

/// The relations that a stored setting names.
std::set<int> permittedRelations(const std::string& setting);
