#include "launch/Register.h"

void registerLaunch() {}
