#pragma once

#include "core/screen/NorvaScene.h"

/// A screen that changes what secures the account, in forms of which one shows at a time.
class ChangeScene : public NorvaScene {
 public:
  bool init() override;

 protected:
  void setTitle(const std::string& title) { title_->setString(title); }
  /// In place of the one that shows, which may be the caller. Null for none.
  void showLayout(Node* layout);

 private:
  Text* title_ = nullptr;
  Node* layout_ = nullptr;
};

/// A function that closes the screen of this form: for a reply that may come when the user has left it already.
std::function<void()> screenCloser(Node* form);
