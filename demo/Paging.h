#pragma once

#include <algorithm>
#include <vector>

#include "demo/Query.h"

namespace demo {

/// What the request's "page", from 1, and "rows" ask for.
template <class Entry>
std::vector<Entry> askedPage(const std::vector<Entry>& all, const Query& query) {
  const size_t rows = std::max(query.number("rows"), 1), page = std::max(query.number("page"), 1);
  const size_t first = std::min((page - 1) * rows, all.size());
  return {all.begin() + first, all.begin() + std::min(first + rows, all.size())};
}

}  // namespace demo
