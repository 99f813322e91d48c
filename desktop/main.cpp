// The client as a desktop program, with stand-ins for its services.

#include "core/ClientApplication.h"
#include "core/Global.h"
#include "demo/WebService.h"
#include "streaming/demo/DemoService.h"

int main() {
  const demo::WebService web;
  Global::setBuildSetting("WebURL", web.url());
  DiriziDara::SetService(std::make_shared<DiriziDara::DemoService>());
  return ClientApplication().run();
}
