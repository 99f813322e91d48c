#pragma once

#include <string>

// PayPal tells this device of a payment, and the service has to hear of it. Each proof is kept with the account that
// has paid, over restarts too, and sent while that account is logged in, again and again, until the service has
// answered.

/// The account that is logged in pays this order; the proof may come after it has left.
void expectPayPalProof(const std::string& order);
void keepPayPalProof(const std::string& payment, const std::string& order);
/// Whenever an account is logged in. After a failure it waits for up to a quarter of an hour ...
void sendPayPalProofs();
/// ... but not for a user who looks for the gold, nor once there is a network again.
void sendPayPalProofsNow();
