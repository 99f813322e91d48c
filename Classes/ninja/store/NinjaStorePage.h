#pragma once

#include "core/Base.h"

/// What a category of the store shows.
class NinjaStorePage : public Layout {
 public:
  static constexpr Size size{1460, 1080};

  NinjaStorePage(std::string infoJson, int gameId) : gameId_(gameId), infoJson_(std::move(infoJson)) {}
  bool init() override {
    if (!Layout::init()) return false;
    show(infoJson_);
    return true;
  }
  /// Builds the page, or brings it up to date under the user's hands. Nothing happens when the JSON is not its record.
  virtual void show(const std::string& infoJson) = 0;

 protected:
  const int gameId_;

 private:
  const std::string infoJson_;
};
