#pragma once

#include "ui/dialog/DialogMessage.h"

class GameSceneParam;

/// Says why a battle is over, and stays until the user leaves or the next one is on its way. The session's record
/// outlives the place's owner.
void askExitOrRematch(DialogPlace place, const GameSceneParam& session, const std::string& message);
