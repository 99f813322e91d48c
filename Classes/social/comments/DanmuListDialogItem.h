#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/controls/Tile.h"

/// A bullet comment in a bubble beside its sender.
class DanmuListDialogItem : public Tile {
 public:
  static constexpr float width = 713;

  explicit DanmuListDialogItem(ptc::userinfo comment) : comment_(std::move(comment)) {}
  bool init() override;
  const ptc::userinfo& getComment() const { return comment_; }

 private:
  const ptc::userinfo comment_;
};
