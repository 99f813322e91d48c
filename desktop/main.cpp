// The client as a desktop program, with stand-ins for its services.

#include "app/ClientApplication.h"
#include "desktop/StandIns.h"

int main() {
  const StandIns standIns;
  return ClientApplication().run();
}
