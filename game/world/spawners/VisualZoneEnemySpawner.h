#pragma once

#include "game/world/spawners/SpawnModes.h"
#include "game/world/spawners/WaveSpawner.h"

namespace game {

class VisualTrigger;

// Spawns its monsters when its zone comes into view. The zone is the sprite on the object of
// visualTrigger.
class VisualZoneEnemySpawner : public WaveSpawner {
 public:
  void Initialize(Location& location) override;
  void Trigger() override { StartWave(); }

  static void Describe(engine::Description<VisualZoneEnemySpawner>& d);

 protected:
  engine::TemplateOf<SpawnerPortal> Portal() const override;
  void OnPlaced(MobCharacter& enemy) override;

 private:
  void OnSeen();
  void OnLeft();

  engine::Ref<VisualTrigger> visualTrigger;
  SpawnTrigger trigger = SpawnTrigger::Straight;
  SpawnDelay delay = SpawnDelay::None;
  engine::TemplateOf<SpawnerPortal> PortalTemplate;
  bool setTarget = true;
};

}  // namespace game
