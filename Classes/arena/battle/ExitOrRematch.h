#pragma once

#include "ui/dialog/DialogMessage.h"

class GameSceneParam;

/// Says why a battle is over, and stays until the user leaves or the next one is on its way. The session's record
/// outlives the owner.
DialogMessage* askExitOrRematch(Node* owner, const GameSceneParam& session, const std::string& message);
