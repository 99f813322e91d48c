#pragma once

/// Fills core/entries/Social.h and adds the numbered actions. Once, at start-up.
void registerSocial();
