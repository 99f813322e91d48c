/*
 * Makes the store reachable in two ways: through screens::openNinjaStore for a given game, and
 * through client action 46, which ignores its text and takes game 16.
 */
#include "ninja/store/Register.h"

#include "core/NumberedActions.h"
#include "core/entries/Ninja.h"
#include "ninja/store/NinjaStoreScene.h"

void registerNinjaStore() {
  screens::openNinjaStore = [](int game) { openScreen<NinjaStoreScene>(game); };
  clientActions().add({46, "ninja store"}, [](const std::string&) { openScreen<NinjaStoreScene>(16); });
}
