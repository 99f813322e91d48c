#pragma once

/// Fills core/entries/Pay.h and adds the numbered actions. Once, at start-up.
void registerPay();
