/*
 * Finds events by name through the registered class of the object that owns them. Each call of
 * AddListener or RemoveListener searches again, so a changed reference takes effect at the next
 * call. Check tests the reference once it has been read from the JSON, and may replace the
 * component in it. Subscribers use the same search in Awake to attach their OnInvoke.
 */
#include "game/foundation/EventReference.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/content/Reader.h"
#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/object/TypeName.h"

namespace game {

ENGINE_CLASS(EngineEventSubscriber);

namespace {

// Null when the owner's class has no event of this name.
engine::Event<>* EventOf(engine::Authored& owner, const std::string& name) {
  const engine::RegisteredClass* kind = engine::ClassOf(owner);
  const engine::NamedEvent* event = kind ? kind->info().Event(name) : nullptr;
  // The registered entry expects a pointer to the class itself, so the base pointer is cast before
  // the event is taken from it.
  return event ? &event->of(kind->cast(&owner)) : nullptr;
}

}  // namespace

void EventReference::AddListener(const engine::Action& listener) const {
  if (auto* event = Find()) event->Add(listener);
}

void EventReference::RemoveListener(const engine::Action& listener) const {
  if (auto* event = Find()) event->Remove(listener);
}

engine::Authored* EventReference::Owner() const {
  if (eventComponent) return eventComponent.Get();
  return eventAsset.Get();
}

engine::Event<>* EventReference::Find() const {
  // Having no event is a valid choice, so this returns without logging an error.
  if (fieldName == noEvent) return nullptr;
  engine::Authored* owner = Owner();
  if (!owner) {
    engine::LogError("Event asset is missing. Reference will not work");
    return nullptr;
  }
  engine::Event<>* event = EventOf(*owner, fieldName);
  if (!event) engine::LogError("Event has not been found. Wrong event field name");
  return event;
}

void EventReference::Check(const engine::Reader& reader) {
  if (fieldName == noEvent) return;
  if (eventComponent && !EventOf(*eventComponent, fieldName)) {
    // The JSON may name an object without saying which of its components is meant. Then choose the
    // object's first component that has this event.
    const auto& all = eventComponent->Object().Components();
    const auto found =
        std::ranges::find_if(all, [this](const auto& each) { return EventOf(*each, fieldName); });
    // If no component fits, the old one stays, and the complaint below names its class.
    if (found != all.end()) eventComponent = found->get();
  }
  if (engine::Authored* owner = Owner()) {
    if (!EventOf(*owner, fieldName)) {
      reader.Complain("a " + engine::PlainName(typeid(*owner)) + " has no event \"" + fieldName +
                      "\"");
    }
  } else if (reader.Context().complete && !reader.Has("eventAsset") &&
             !reader.Has("eventComponent")) {
    // This is reported only when both keys are absent. A key that is there but led to no object
    // gets no complaint here.
    reader.Complain("\"eventComponent\" or \"eventAsset\" is needed, and empty");
  }
}

void EventReference::Describe(engine::Description<EventReference>& d) {
  d.Field("eventAsset", &EventReference::eventAsset)
      .Field("eventComponent", &EventReference::eventComponent)
      .Field("fieldName", &EventReference::fieldName)
      .AfterReading(&EventReference::Check);
}

// OnInvoke is virtual, so the listener reaches the version of the derived class.
void EventSubscriber::Awake() { eventReference.AddListener({this, &EventSubscriber::OnInvoke}); }

void EventSubscriber::Describe(engine::Description<EventSubscriber>& d) {
  d.Field("eventReference", &EventSubscriber::eventReference);
}

void EngineEventSubscriber::Describe(engine::Description<EngineEventSubscriber>& d) {
  d.Base<EventSubscriber>().Field("engineEvent", &EngineEventSubscriber::engineEvent);
}

}  // namespace game
