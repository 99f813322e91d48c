#pragma once

#include <memory>
#include <string>

namespace DiriziDara {
class DemoService;
}

/// Takes the place of the messaging kit on the Java side for as long as it lives. It keeps each account's
/// conversations, and those of the demo's players who are online write back: a text, then a voice message, then an
/// invitation if they sit in a room. Main thread.
class ChatKit {
 public:
  /// Avatars lie below the address.
  ChatKit(std::string url, DiriziDara::DemoService& lobby);
  ~ChatKit();

 private:
  class Service;
  const std::shared_ptr<Service> service_;
};
