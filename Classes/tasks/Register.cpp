#include "tasks/Register.h"

void registerTasks() {}
