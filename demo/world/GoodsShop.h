#pragma once

#include "demo/State.h"

namespace demo {

class Actions;

/// The names of the head frames that the user has bought, by their titles' ids.
std::map<int, std::string> boughtTitles(const State& state);
void addShopActions(Actions& actions);

}  // namespace demo
