#include "tasks/Register.h"

#include "core/entries/Tasks.h"
#include "tasks/ReddotManager.h"

void registerTasks() {
  screens::isRegionUnseen = [](int region) { return ReddotManager::getInstance()->GetRegionStatus(region); };
  screens::seeRegion = [](int region) { ReddotManager::getInstance()->SetRegionStatus(region, false); };
}
