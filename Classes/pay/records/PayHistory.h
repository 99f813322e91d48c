#pragma once

// The user's records as the service keeps them, and as they are shown.

#include <span>

#include "core/Base.h"

struct HistoryColumn {
  const char* title;  ///< key of a text
  float x, width;
};

/// One page of records, each as the texts of its columns.
struct HistoryPage {
  static constexpr int rows = 12;

  int page = 1, pageCount = 1;
  std::vector<std::vector<std::string>> records;
};

struct HistoryKind {
  const char* title;
  std::vector<HistoryColumn> columns;  ///< the last is the time
  /// In place of the owner's last request. The function gets null for a failure.
  void (*load)(Node* owner, int page, std::function<void(const HistoryPage*)> onPage);
};

/// Purchases with the balance, codes, recharges, rewards.
std::span<const HistoryKind> historyKinds();
