#pragma once

#include "core/Base.h"

/// Carries a request or a notice between subsystems: what is meant, and a payload whose type the name fixes.
class NorvaEventData : public Ref {
 public:
  static NorvaEventData* create(const std::string& name, const void* data) { return make<NorvaEventData>(name, data); }
  NorvaEventData(std::string name, const void* data) : name(std::move(name)), data(data) {}
  bool init() { return true; }

  std::string name;
  const void* data;  ///< not owned, may be null
};

// Names of the events that carry requests to the running game.
inline constexpr char GAMELAYER_EVENTCUSCOMNAME[] = "GAMELAYER_EVENTCUSCOMNAME";
inline constexpr char GAMESCENE_EVENTCUSCOMNAME[] = "GAMESCENE_EVENTCUSCOMNAME";

/// Dispatches a NorvaEventData. Main thread.
void dispatchRequest(const std::string& event, const std::string& name, const void* data = nullptr);

/// Dispatches the event in the next pass of the main loop. From any thread.
void postEvent(const std::string& event, const void* data = nullptr);
/// Dispatches the event now, or from another thread in the next pass of the main loop.
void announce(const std::string& event, const void* data = nullptr);
