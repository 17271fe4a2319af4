/*
 * Checks that a resource can be gathered from a killed monster, and that gathering removes the
 * body. The resource entity is initialized with the current location, its group spawns a goblin,
 * and the goblin is killed. The hero then gets a sickle and gathers from the body.
 */
#include "game/characters/actors/Damageable.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/loot/pickups/ItemDropHolder.h"
#include "game/world/locations/LocationManager.h"
#include "game/world/resources/WorldResource.h"
#include "game/world/spawners/VisualZoneEnemySpawner.h"
#include "tests/Templates.h"
#include "tests/game/RealGame.h"

namespace game {

struct MonsterResources : RealGameTest {};

TEST_F(MonsterResources, AreUsedUpWithTheBody) {
  auto& beast = engine::MakeTemplate(R"({"components": {"LeatherResourceEntity": {
      "spawnerTemplate": "locations/parts/monsters", "mobTemplate": "characters/monsters/goblin",
      "worldResourceTemplate": "locations/things/herb"}}})")
                    .CreateAt(player->Object().Position() + engine::Vector2{60, 0});
  beast.Get<IInitializable<Location&>>()->Initialize(
      *LocationManager::Instance()->CurrentLocation());
  auto& group = *beast.GetInChildren<VisualZoneEnemySpawner>();
  group.SetPoints({&beast});
  group.Trigger();
  Run(0.5);
  // A Ref turns false when its object is destroyed. The check after the gathering relies on this;
  // a plain reference would dangle there.
  const engine::Ref<engine::SceneObject> body = &group.Living().at(0)->Object();
  body->Get<Damageable>()->AbsoluteKill();
  Run(0.1);
  Give("items/tools/sickle");
  body->GetInChildren<WorldResource>()->Interact(*player);
  Run(0.1);
  EXPECT_FALSE(body);
  EXPECT_EQ(app.world.scene.FindAll<ItemDropHolder>().back()->Item()->Name(), "Herb");
}

}  // namespace game
