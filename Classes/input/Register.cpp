#include "input/Register.h"

void registerInput() {}
