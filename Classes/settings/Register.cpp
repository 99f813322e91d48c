#include "settings/Register.h"

void registerSettings() {}
