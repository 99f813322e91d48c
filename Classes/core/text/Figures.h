#pragma once

#include <string>

/// As it is shown: one that the service doesn't know is below 0.
inline std::string figureOf(int figure) {
  return figure < 0 ? "-" : std::to_string(figure);
}
