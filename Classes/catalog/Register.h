#pragma once

/// Fills core/entries/Catalog.h and adds the numbered actions. Once, at start-up.
void registerCatalog();
