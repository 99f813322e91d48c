#include "arena/Register.h"

void registerArena() {}
