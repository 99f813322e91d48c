/*
 * Holds the service's settings as one JSON object in memory, with a copy in a file. Start() loads
 * that copy and Update() replaces both; each goes through take(), which accepts nothing but a JSON
 * object. number() then reads single values with a fallback.
 */
#include "core/RemoteConfig.h"

#include <json/json.h>

#include <cstdlib>

#include "core/Global.h"
#include "protocol/Json.h"
#include "protocol/Send.h"
#include "protocol/WebProtocol7.h"

namespace {
std::unique_ptr<RemoteConfig> instance;
std::string filePath() {
  return files::writablePath() + "RemoteConfig.json";
}
}  // namespace

RemoteConfig* RemoteConfig::getInstance() {
  if (!instance) instance.reset(new RemoteConfig);
  return instance.get();
}

void RemoteConfig::Destroy() {
  instance.reset();
}
RemoteConfig::RemoteConfig() : settings_(std::make_unique<Json::Value>()) {}
// Stands here because the header only declares Json::Value, and unique_ptr needs the whole type to
// delete it.
RemoteConfig::~RemoteConfig() = default;

void RemoteConfig::Start() {
  const auto kept = files::read(filePath());
  // A file that isn't there is no failure: the settings stay empty and the fallbacks apply.
  if (kept && !take(*kept)) LOG(ERROR) << "RemoteConfig Load Failure!!!!!!";
}

bool RemoteConfig::take(const std::string& json) {
  Json::Value settings;
  // Parses into a local value first, so bad input can't damage the settings in use.
  if (!ptc::parseJson(json, settings) || !settings.isObject()) return false;
  *settings_ = std::move(settings);
  return true;
}

void RemoteConfig::Update(std::function<void()> done) {
  ptc::RequestRemoteConfig request;
  request.set_version(Global::getVersionCode());
  request.set_pid(Global::getChannelName());
  ptc::send(
      requests_, request,
      [this, done = std::move(done)](int code, const std::string&, const ptc::RequestRemoteConfig::response* reply) {
        // The reply is touched only after code 0, and the file is written only once take() has
        // accepted the text. `done` is called unchecked and must hold a function.
        if (code == 0 && reply->get_ret() == 0 && take(reply->get_data())) files::write(filePath(), reply->get_data());
        done();
      });
}

int RemoteConfig::number(const char* key, int fallback) const {
  // A missing key gives a null value, which passes both checks below and ends in the log line and
  // the fallback.
  const Json::Value value = settings_->get(key, Json::Value());
  // Text counts too: "2048" gives 2048, but text that doesn't start with a number gives 0, not the
  // fallback.
  if (value.isString()) return std::atoi(value.asCString());
  if (value.isInt64()) return static_cast<int>(value.asInt64());
  LOG(ERROR) << key << " REMOTECONFIG_JSON_TO_INT LOGIC ERROR";
  return fallback;
}
