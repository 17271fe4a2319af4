#include "game/foundation/EventReference.h"

#include "engine/content/Describe.h"
#include "engine/object/Log.h"

namespace game {

ENGINE_CLASS(EngineEventSubscriber);

void EventReference::AddListener(const engine::Action& listener) const {
  if (auto* event = Find()) event->Add(listener);
}

void EventReference::RemoveListener(const engine::Action& listener) const {
  if (auto* event = Find()) event->Remove(listener);
}

engine::Event<>* EventReference::Find() const {
  if (fieldName == noEvent) return nullptr;
  if (!eventAsset) {
    engine::LogError("Event asset is missing. Reference will not work");
    return nullptr;
  }
  engine::Asset& asset = *eventAsset;
  const engine::RegisteredClass* kind = engine::ClassOf(asset);
  const engine::NamedEvent* event = kind ? kind->info().Event(fieldName) : nullptr;
  if (!event) {
    engine::LogError("Event has not been found. Wrong event field name");
    return nullptr;
  }
  return &event->of(kind->cast(&asset));
}

void EventReference::Describe(engine::Description<EventReference>& d) {
  d.Field("eventAsset", &EventReference::eventAsset).Field("fieldName", &EventReference::fieldName);
}

void EventSubscriber::Wake() { eventReference.AddListener({this, &EventSubscriber::OnInvoke}); }

void EventSubscriber::Describe(engine::Description<EventSubscriber>& d) {
  d.Field("eventReference", &EventSubscriber::eventReference);
}

void EngineEventSubscriber::Describe(engine::Description<EngineEventSubscriber>& d) {
  d.Base<EventSubscriber>().Field("engineEvent", &EngineEventSubscriber::engineEvent);
}

}  // namespace game
