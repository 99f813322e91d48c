#pragma once

#include <functional>

/// See screens::readOwnRecord. One reading is under way at a time; one more serves all who ask meanwhile.
void readOwnRecord(std::function<void(bool read)> then);
