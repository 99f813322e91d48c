#pragma once

/// Fills core/entries/Tasks.h and adds the numbered actions. Once, at start-up.
void registerTasks();
