#pragma once

#include "core/Base.h"

/// The game lists as the service told them last, each in a file, for the account that logged in last. They show until
/// its next answer.
namespace storedLists {

std::string read(const std::string& name);
void write(const std::string& name, const std::string& body);

}  // namespace storedLists
