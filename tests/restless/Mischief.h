#pragma once

#include "restless/Dice.h"
#include "support/ClientRun.h"

/// Makes the client's stand-ins misbehave: web service, lobby and game servers.
class Mischief {
 public:
  /// Before the client starts.
  Mischief(ClientRun& client, Dice& dice);

  /// A client that ends lets go of lobby and game servers: before the next one starts.
  void connect();
  /// One fault, now or with what the client asks next.
  void strike();
  /// What was held back arrives, and nothing more goes wrong.
  void end();

 private:
  class Lines;

  void spoilRequest();

  ClientRun& client_;
  Dice& dice_;
  const std::shared_ptr<Lines> lines_;
};
