// A rain of arrows or hail, which falls on several places at once.
#pragma once

#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/time/Routine.h"
#include "game/characters/ILocation.h"
#include "game/characters/damage/HitData.h"

namespace game {

class CombinedOverlapTrigger;
class OverlapTrigger;

// The part of a Rain that falls on one place.
class RainPart : public LocationPoolable {
 public:
  void SetPosition(engine::Vector2 position);
  game::OverlapTrigger& OverlapTrigger() const { return *overlapTrigger; }
  void OnStart() { startEvent(); }
  void OnStop() { stopEvent(); }

  static void Describe(engine::Description<RainPart>& d);

 protected:
  void OnPoolStart() override;
  void OnPoolEnd() override;

 private:
  engine::Ref<game::OverlapTrigger> overlapTrigger;
  engine::AuthoredEvent<> startEvent;
  engine::AuthoredEvent<> stopEvent;
};

// Hits all enemies below its parts again and again. An enemy who stands below two parts is still
// hit only once at a time.
class Rain : public LocationPoolable {
 public:
  struct Settings {
    float damageDelay = 0;
    float despawnDelay = 0;
    float hitFrequency = 1;
    float duration = 0;
    float visualsDuration = 0;  // seconds until the parts raise their stopEvent
    engine::TemplateOf<RainPart> partTemplate;
    std::vector<engine::Vector2> positions;
  };

  void Spawn(Settings rain, const HitData& hit);

  static void Describe(engine::Description<Rain>& d);

 protected:
  void OnPoolStart() override;
  void OnPoolEnd() override;

 private:
  engine::Routine Fall();
  void HitAll();

  engine::Ref<CombinedOverlapTrigger> overlapTrigger;
  Settings settings;
  HitData hitData;
  std::vector<engine::Ref<RainPart>> parts;
};

}  // namespace game
