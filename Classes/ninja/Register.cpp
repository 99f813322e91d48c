#include "ninja/Register.h"

void registerNinja() {}
