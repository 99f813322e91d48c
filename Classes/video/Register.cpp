#include "video/Register.h"

void registerVideo() {}
