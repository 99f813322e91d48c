#include "social/Register.h"

void registerSocial() {}
