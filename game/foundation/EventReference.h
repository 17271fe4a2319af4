// Lets content choose an event of something else, and what happens then.
#pragma once

#include <string>

#include "engine/content/Asset.h"
#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"

namespace game {

// One event of an asset, or of a component of the same template, by its name: so a lever needn't
// know who creaks with it. Listening to an event that isn't there is an error in the log and
// nothing else.
class EventReference {
 public:
  static constexpr const char* noEvent = "No Event";

  void AddListener(const engine::Action& listener) const;
  void RemoveListener(const engine::Action& listener) const;

  engine::Ref<engine::Asset> eventAsset;
  engine::Ref<engine::Component> eventComponent;  // in place of the asset
  std::string fieldName = noEvent;

  static void Describe(engine::Description<EventReference>& d);

 private:
  void Check(const engine::Reader& reader);
  // Null when there is none, or no longer.
  engine::Authored* Owner() const;
  engine::Event<>* Find() const;
};

// Base of components that do something when the event happens.
class EventSubscriber : public engine::Component {
 public:
  EventReference eventReference;

  static void Describe(engine::Description<EventSubscriber>& d);

 protected:
  void Awake() override;
  virtual void OnInvoke() = 0;
};

// Passes the event on to whatever content has wired.
class EngineEventSubscriber : public EventSubscriber {
 public:
  engine::AuthoredEvent<> engineEvent;

  static void Describe(engine::Description<EngineEventSubscriber>& d);

 protected:
  void OnInvoke() override { engineEvent(); }
};

}  // namespace game
