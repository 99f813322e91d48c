#pragma once

#include "ui/dialog/Dialog.h"

/// A list of tags. Choosing one searches for the games that have it.
class GameMarkDialog : public Dialog {
 public:
  static GameMarkDialog* create(const std::vector<std::string>& tags) { return make<GameMarkDialog>(tags); }
  explicit GameMarkDialog(std::vector<std::string> tags) : tags_(std::move(tags)) {}
  bool init() override;
  void onEnter() override;

  /// In place of the search; the dialog then stays.
  void setClickCallback(std::function<void(const std::string& tag)> callback) { onChoice_ = std::move(callback); }

 private:
  void choose(const std::string& tag);

  const std::vector<std::string> tags_;
  std::function<void(const std::string&)> onChoice_;
  ListView* list_ = nullptr;
};
