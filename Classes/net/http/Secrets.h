#pragma once

#include <string>
#include <string_view>

/// A URL, a reply or a record as it may stand in the log: the values of login tokens, passwords and keys are
/// masked, their names stay. Cut to the length that one log entry keeps.
std::string maskSecrets(std::string_view text);
