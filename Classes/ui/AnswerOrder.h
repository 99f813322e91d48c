#pragma once

#include "core/Base.h"

/// For one more request of this name that the owner makes: whether its answer, when it comes, is newer than all before
/// it.
std::function<bool()> newestAnswer(const Lifetime& owner, const std::string& request);
