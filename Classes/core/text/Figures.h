#pragma once

#include <algorithm>
#include <string>

/// As it is shown: one that the service doesn't know is below 0.
inline std::string figureOf(int figure) {
  return figure < 0 ? "-" : std::to_string(figure);
}

/// Of what may also be missing, where none and unknown look the same.
inline int countOf(int count) {
  return std::max(count, 0);
}
