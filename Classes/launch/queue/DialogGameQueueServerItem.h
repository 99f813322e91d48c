#pragma once

#include "lobby/Server.h"
#include "ui/list/TableRow.h"

/// A region to wait in: its speed, and how many would be before the user there.
class DialogGameQueueServerItem : public TableRow {
 public:
  DialogGameQueueServerItem(ptc::Region region, bool isCurrent) : region_(std::move(region)), isCurrent_(isCurrent) {}
  bool init() override;

  /// Whether to change to it, with the figures that it shows now.
  std::string question() const;

 private:
  const ptc::Region region_;
  const bool isCurrent_;
  Text* ahead_ = nullptr;
};
