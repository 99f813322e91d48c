#pragma once

/// Fills core/entries/Account.h and adds the numbered actions. Once, at start-up.
void registerAccount();
