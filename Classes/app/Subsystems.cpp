/*
 * Calls the register functions of all subsystems in a fixed order and keeps no state.
 * ClientApplication::startServices() runs it before the first screen is created, so that entries
 * such as those set by registerArena() are filled by then.
 */
#include "app/Subsystems.h"

#include "account/Register.h"
#include "arena/Register.h"
#include "catalog/Register.h"
#include "core/screen/GoAnyWhere.h"
#include "ingame/Register.h"
#include "input/Register.h"
#include "launch/Register.h"
#include "lobby/Register.h"
#include "ninja/Register.h"
#include "pay/Register.h"
#include "saves/Register.h"
#include "settings/Register.h"
#include "social/Register.h"
#include "stream/Register.h"
#include "tasks/Register.h"
#include "video/Register.h"

void registerSubsystems() {
  registerActions();
  registerLobby();
  registerStream();
  registerInput();
  registerTasks();
  registerAccount();
  registerPay();
  registerLaunch();
  registerSocial();
  registerVideo();
  registerArena();
  registerNinja();
  registerSaves();
  registerCatalog();
  registerSettings();
  registerInGame();
}
