#pragma once

#include <string>

// What a game server's codes mean to the user.

/// For a DiriziDara::KickedReason::Code, known or not.
std::string KickedReasonToString(int code);
/// Empty for the steps that the user isn't told of.
std::string OnlineStepToString(int code);
/// Empty when the client has no words of its own for it.
std::string StartFailureToString(int code);
