// References to events in the JSON, and components that do something when such an event is raised.
#pragma once

#include <string>

#include "engine/content/Asset.h"
#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"

namespace game {

// Refers to an event of an asset, or of a component in the same object template, by the event's
// name. A component that reacts to the event doesn't need to know the class that raises it. If the
// event doesn't exist, AddListener and RemoveListener log an error and do nothing else.
class EventReference {
 public:
  static constexpr const char* noEvent = "No Event";

  void AddListener(const engine::Action& listener) const;
  void RemoveListener(const engine::Action& listener) const;

  engine::Ref<engine::Asset> eventAsset;
  engine::Ref<engine::Component> eventComponent;  // if set, eventAsset is ignored
  std::string fieldName = noEvent;

  static void Describe(engine::Description<EventReference>& d);

 private:
  void Check(const engine::Reader& reader);
  // Null when neither an asset nor a component is set, or when it has been destroyed.
  engine::Authored* Owner() const;
  engine::Event<>* Find() const;
};

// Base class of components that do something when the event of their eventReference is raised.
class EventSubscriber : public engine::Component {
 public:
  EventReference eventReference;

  static void Describe(engine::Description<EventSubscriber>& d);

 protected:
  void Awake() override;
  virtual void OnInvoke() = 0;
};

// Raises engineEvent each time the event of eventReference is raised. The JSON lists the methods
// that engineEvent calls.
class EngineEventSubscriber : public EventSubscriber {
 public:
  engine::AuthoredEvent<> engineEvent;

  static void Describe(engine::Description<EngineEventSubscriber>& d);

 protected:
  void OnInvoke() override { engineEvent(); }
};

}  // namespace game
