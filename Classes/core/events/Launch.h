#pragma once

#include "core/Events.h"

namespace events {

/// The user starts the game that a server was held for.
inline constexpr EventOf<> DIALOG_CONNECTGS_START_GAME{"DIALOG_CONNECTGS_START_GAME"};
/// Its start is under way: what told of the wait goes at once.
inline constexpr EventOf<> DISMISS_GAME_TOOLTIPS_ACTION{"DISMISS_GAME_TOOLTIPS_ACTION"};

/// Closes the queue's screen; the user stays in the queue.
inline constexpr EventOf<> GAMEQUEUESCENE_EXIT{"GAMEQUEUESCENE_EXIT"};
/// Ends the preview on it.
inline constexpr EventOf<> GAMEQUEUEOBSERVE_EXIT{"GAMEQUEUEOBSERVE_EXIT"};
/// How far its panels have slid: from 0, the list in view, to 1, the preview.
inline constexpr EventOf<float> GAMEQUEUESCENE_POSITION_CHANGE_NAME{"GAMEQUEUESCENE_POSITION_CHANGE_NAME"};
/// The user wants to wait in this region instead.
inline constexpr EventOf<int> GAMEQUEUE_CHANGESERVER{"GAMEQUEUE_CHANGESERVER"};

// What the user chooses to do about a game that runs already.
inline constexpr EventOf<> MOVEGAMEDIALOG_STOP_GAME{"MOVEGAMEDIALOG_STOP_GAME"};
inline constexpr EventOf<> MOVEGAMEDIALOG_CONTINUE_GAME{"MOVEGAMEDIALOG_CONTINUE_GAME"};
inline constexpr EventOf<> MOVEGAMEDIALOG_OPEN_SVIP{"MOVEGAMEDIALOG_OPEN_SVIP"};
inline constexpr EventOf<> MOVEGAMEDIALOG_GOTO_QUEUE{"MOVEGAMEDIALOG_GOTO_QUEUE"};
inline constexpr EventOf<> MOVEGAMEDIALOG_GOTO_ARENA_QUEUE{"MOVEGAMEDIALOG_GOTO_ARENA_QUEUE"};
inline constexpr EventOf<> MOVEGAMEDIALOG_DISMISS{"MOVEGAMEDIALOG_DISMISS"};

}  // namespace events
