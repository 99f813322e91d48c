#pragma once

#include "core/Base.h"

/// What a category of the store shows. It stays empty when its JSON is not its record.
class NinjaStorePage : public Layout {
 public:
  static constexpr Size size{1460, 1080};

  NinjaStorePage(std::string infoJson, int gameId) : infoJson_(std::move(infoJson)), gameId_(gameId) {}

 protected:
  const std::string infoJson_;
  const int gameId_;
};
