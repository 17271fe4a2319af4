#pragma once

#include "game/world/spawners/SpawnModes.h"
#include "game/world/spawners/WaveSpawner.h"

namespace game {

class VisualTrigger;

// Brings its monsters when its zone comes into view: the picture on its trigger's object. As long
// as that is seen, whoever was taken aside is soon back at its spawn point, or a player who rests
// there would find nobody.
class VisualZoneEnemySpawner : public WaveSpawner {
 public:
  void Initialize(Location& location) override;
  void Update() override;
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
  bool despawnInvisible = true;
  bool setTarget = true;
};

}  // namespace game
