#pragma once

/// Fills core/entries/Input.h and adds the numbered actions. Once, at start-up.
void registerInput();
