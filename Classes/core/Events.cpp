#include "core/Events.h"

void dispatchRequest(const std::string& event, const std::string& name, const void* data) {
  const auto request = RefPtr<NorvaEventData>::adopt(new NorvaEventData(name, data));
  dispatchCustomEvent(event, static_cast<const void*>(request.get()));
}

void postEvent(const std::string& event, const void* data) {
  postToMainThread([event, data] { dispatchCustomEvent(event, data); });
}

void announce(const std::string& event, const void* data) {
  if (isMainThread())
    dispatchCustomEvent(event, data);
  else
    postEvent(event, data);
}
