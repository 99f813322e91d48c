#pragma once

#include <algorithm>
#include <utility>
#include <vector>

/// The highest keys first, those of equal ones in their old order. For records that are big: each key is asked for
/// once, and only what changes places moves, once.
template <class Record, class KeyOf>
void sortRecords(std::vector<Record>& records, KeyOf keyOf) {
  std::vector<std::pair<decltype(keyOf(records[0])), size_t>> order;
  order.reserve(records.size());
  for (const Record& record : records) order.emplace_back(keyOf(record), order.size());
  const auto isBefore = [](const auto& a, const auto& b) { return a.first > b.first; };
  if (std::is_sorted(order.begin(), order.end(), isBefore)) return;
  std::stable_sort(order.begin(), order.end(), isBefore);

  for (size_t start = 0; start < order.size(); ++start) {
    if (order[start].second == start) continue;
    Record first = std::move(records[start]);
    size_t place = start;
    for (size_t next; (next = std::exchange(order[place].second, place)) != start; place = next)
      records[place] = std::move(records[next]);
    records[place] = std::move(first);
  }
}
