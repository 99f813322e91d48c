#include "ingame/Register.h"

void registerInGame() {}
