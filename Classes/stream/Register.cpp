#include "stream/Register.h"

void registerStream() {}
