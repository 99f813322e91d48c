#include "core/Events.h"

namespace eventing {

static CustomListener* listenerOf(const EventName& heard, Receiver receiver) {
  return CustomListener::create(std::string(heard.channel),
                                [name = std::string(heard.name), receiver = std::move(receiver)](CustomEvent& event) {
                                  const auto& message = *event.as<NorvaEventData>();
                                  if (message.name == name) receiver(message.data, event);
                                });
}

void dispatch(const EventName& sent, const void* value) {
  NorvaEventData message{sent.name, value};
  CustomEvent event(std::string(sent.channel), &message);
  EventDispatcher::getInstance().dispatch(event);
}

CustomListener* receive(Node* node, const EventName& event, Receiver receiver) {
  CustomListener* listener = listenerOf(event, std::move(receiver));
  EventDispatcher::getInstance().addListener(listener, node);
  return listener;
}

void receive(Lifetime& lifetime, const EventName& event, Receiver receiver, int priority) {
  const RefPtr<CustomListener> listener = listenerOf(event, std::move(receiver));
  EventDispatcher::getInstance().addListener(listener.get(), priority);
  lifetime.atEnd([listener] { EventDispatcher::getInstance().removeListener(listener.get()); });
}

}  // namespace eventing
