// Monsters whose dead bodies can be harvested like a WorldResource. No file in content/ uses these
// classes.
#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "engine/object/SceneObject.h"
#include "game/world/locations/Location.h"
#include "game/world/resources/WorldResource.h"
#include "game/world/spawners/ObjectSpawners.h"
#include "game/world/spawners/WaveSpawner.h"

namespace game {
namespace {

// Spawns a monster whose dead body is a WorldResource.
class LeatherResourceEntity : public engine::Component,
                              public IInitializable<Location&>,
                              public IRespawnable {
 public:
  // The spawner gets its level, features and kind of monster before its own Initialize runs, so
  // that they are in place when it starts. The level is rolled once per call from the range of the
  // location.
  void Initialize(Location& ownLocation) override {
    // Kept because OnKilled needs the location later, when it creates the resource.
    location = &ownLocation;
    spawner = &spawnerTemplate.CreateAt(Object().Position(), &Object());
    spawner->SetLvl(location->Asset().Lvls().GetRandom());
    spawner->SetFeatures(location->Features());
    spawner->AddEnemyStruct({mobTemplate, 100});
    spawner->Initialize(*location);
    spawner->EnemyKilled.Add(this, &LeatherResourceEntity::OnKilled);
  }
  void Remove() override { Object().Destroy(); }

  static void Describe(engine::Description<LeatherResourceEntity>& d) {
    d.Needed("spawnerTemplate", &LeatherResourceEntity::spawnerTemplate)
        .Needed("mobTemplate", &LeatherResourceEntity::mobTemplate)
        .Needed("worldResourceTemplate", &LeatherResourceEntity::worldResourceTemplate);
  }

 private:
  // Runs when the spawner reports a kill. The body stays in the scene, and a WorldResource with
  // the same local scale is created at its position.
  void OnKilled(Character& killed) {
    engine::SceneObject& body = killed.Object();
    engine::SceneObject& resource =
        CreateFor(*location, *worldResourceTemplate.Get(), body.Position(), body);
    resource.SetLocalScale(body.LocalScale());
    // The resource receives a callback that destroys the body. The callback tests its Ref first,
    // because the body may already be gone when it runs.
    resource.GetRequired<WorldResource>().Initialize([gone = engine::Ref(&body)] {
      if (gone) gone->Destroy();
    });
    // The respawn is requested at the kill itself, not when the callback removes the body.
    RequireRespawnEvent();
  }

  engine::TemplateOf<WaveSpawner> spawnerTemplate;
  engine::TemplateOf<MobCharacter> mobTemplate;
  engine::TemplateOf<WorldResource> worldResourceTemplate;
  engine::Ref<WaveSpawner> spawner;
  engine::Ref<Location> location;
};
ENGINE_CLASS(LeatherResourceEntity);

// Holds the template of a monster, but never spawns it.
class ResourceMobSpawner : public engine::Component {
 public:
  static void Describe(engine::Description<ResourceMobSpawner>& d) {
    d.Deferred("mobTemplate", &ResourceMobSpawner::mobTemplate);
  }

 private:
  engine::TemplateOf<MobCharacter> mobTemplate;
};
ENGINE_CLASS(ResourceMobSpawner);

}  // namespace
}  // namespace game
