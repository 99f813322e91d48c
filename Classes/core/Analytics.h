#pragma once

#include "core/Base.h"
#include "protocol/Send.h"

// What the service is told of the user's doings. Nobody waits for an answer.

/// The user did something that has this number. The content says to what or with what.
void NorvaAnalytics(int action, const std::string& content = "");
/// Asks whether the service wants to hear of it at all. Once, at start-up.
void CanReportNorvaAnalytics();
/// Something was shared with success.
void ShareContentSuccess(const std::string& type, const std::string& id);
void InfoAdAnalytics(int source);

/// Owns the requests that belong to no screen.
Lifetime& clientRequests();

template <class Request>
void sendReport(const Request& request) {
  ptc::send(clientRequests(), request, [](int, const std::string&, const auto*) {});
}
