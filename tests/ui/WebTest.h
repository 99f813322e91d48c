#pragma once

#include <gmock/gmock.h>

#include "android/JavaSide.h"
#include "core/Analytics.h"
#include "core/Utils.h"
#include "core/user/SignOut.h"
#include "net/http/ClientInfo.h"
#include "net/http/HttpThread.h"
#include "support/Heard.h"
#include "support/LocalServer.h"

/// An empty screen on show, a service that has a reply to each action, and a Java side.
class WebTest : public testing::Test {
 protected:
  explicit WebTest(Driver::Renderer renderer = Driver::Renderer::none) : stage(renderer) {
    Director::getInstance().runWithScene(screen.get());
    HttpThread::getInstance();
    ClientInfo::get().webUrl = [this] { return server.url(); };
    Utils::CanReportNorvaAnalytics = false;
  }
  ~WebTest() override {
    clientRequests().end();
    loginRequests().end();
    HttpThread::Destroy();
    ClientInfo::get() = {};
    Utils::CanReportNorvaAnalytics = true;
  }

  /// What the service was asked for this action, or for this path.
  std::vector<std::string> queries(const std::string& action) const {
    std::vector<std::string> found;
    for (const LocalServer::Request& request : server.requests())
      if (actionOf(request.uri) == action) found.push_back(request.uri);
    return found;
  }
  bool waitForQueries(const std::string& action, size_t count = 1) {
    return stage.runUntil([&] { return queries(action).size() == count; });
  }
  /// The next time that this event comes.
  template <class T>
  bool waitForEvent(const EventOf<T>& event, const std::function<void()>& cause) {
    const Heard heard(event);
    cause();
    return stage.runUntil([&] { return heard.count > 0; });
  }

  /// {"ret":0} for all others.
  std::map<std::string, std::string> replies;
  LocalServer server{[this](const LocalServer::Request& request) -> LocalServer::Reply {
    const auto reply = replies.find(actionOf(request.uri));
    return {.body = reply == replies.end() ? R"({"ret":0})" : reply->second};
  }};
  JavaSide stage;
  RefPtr<NorvaVirtualScene> screen = make<NorvaVirtualScene>();

 private:
  static std::string actionOf(const std::string& uri) {
    const size_t begin = uri.find("&a=");
    return begin == std::string::npos ? uri : uri.substr(begin + 3, uri.find('&', begin + 3) - begin - 3);
  }
};
