#include "saves/Register.h"

void registerSaves() {}
