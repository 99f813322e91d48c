#include "pay/Register.h"

void registerPay() {}
