// The client as a desktop program, with stand-ins for its services.

#include "app/ClientApplication.h"
#include "desktop/StandIns.h"
#include "java/Share.h"

int main() {
  StandIns standIns;
  // No other app is here to take a share.
  engine::Share::getInstance().setHost(
      [](const engine::Share::Request& shared) { engine::Share::getInstance().complete(shared.platform, 200, ""); });
  return ClientApplication().run();
}
