// Tests hazards, which hurt characters by themselves, and hanging chains.
#include "engine/physics/Joints.h"
#include "game/characters/movement/PhysicalTriggers.h"
#include "game/world/hazards/ChainPart.h"
#include "game/world/hazards/TriggerHitZone.h"
#include "tests/game/ArenaTest.h"

namespace game {

// Records how many colliders are inside the trigger at each hit.
struct Log : engine::Tracked {
  // Has one entry for each hit, even if nobody was inside. {1, 0} means that the first hit found
  // one collider and the second found none.
  std::vector<std::size_t> found;
  int warnings = 0;
  void Warn() { ++warnings; }
  void Note(const std::vector<engine::Collider*>& inside) { found.push_back(inside.size()); }
};

class Hazards : public ArenaTest {
 protected:
  // The ground is 100 high around y -50, so its surface is at y 0.
  Hazards() { MakeGround({0, -50}, {2000, 100}); }
};

TEST_F(Hazards, HitAMomentAfterACharacterHasEntered) {
  auto& zone = *MakeTemplate(R"({'layer': 11, 'components': {
      'BoxCollider': {'size': [40, 40], 'trigger': true},
      'PhysicalTrigger': {'collider': '.'}, 'OverlapBoxTrigger': {'size': [40, 40]},
      'TriggerHitZone': {'physicalTrigger': '.', 'overlapTrigger': '.'}}})")
                    .CreateAt({0, 20})
                    .Get<TriggerHitZone>();
  Log log;
  zone.TriggerEvent.Add(&log, &Log::Note);
  zone.WarnEvent.Add(&log, &Log::Warn);
  auto& found = log.found;
  auto& hero = MakeFighter({0, 20});
  auto GoOutAndIn = [&] {
    hero.Object().SetPosition({200, 20});
    world.Run(0.1);
    hero.Object().SetPosition({0, 20});
    world.Run(0.1);
  };
  // The hero was created inside the zone, which counts as entering it.
  world.Run(0.1);
  EXPECT_TRUE(zone.InAction());
  EXPECT_EQ(log.warnings, 1) << "the warning comes before the hit";
  EXPECT_TRUE(found.empty());
  world.Run(0.2);
  EXPECT_EQ(found, (std::vector<std::size_t>{1}));
  // Ten rounds of 0.2 seconds make 2 seconds, all of them within the cooldown.
  for (int i = 0; i < 10; ++i) GoOutAndIn();
  EXPECT_EQ(found.size(), 1U) << "the hazard has a cooldown";
  // The hero stands in the zone during this second. A hit without a new entry would add another 1
  // to the list.
  world.Run(1);
  GoOutAndIn();
  // He leaves 0.1 seconds after entering. The hit can't be called off any more, but it finds
  // nobody.
  hero.Object().SetPosition({200, 20});
  world.Run(0.3);
  EXPECT_EQ(found, (std::vector<std::size_t>{1, 0})) << "the hero has left in time";
}

TEST_F(Hazards, ChainsBreakAtTheFifthHit) {
  auto& link = MakeTemplate(R"({'layer': 11, 'components': {
      'BoxCollider': {'size': [4, 16], 'trigger': true}, 'Body': {'gravityScale': 30},
      'HingeJoint': {'anchor': [0, 8]},
      'ChainPart': {'HingeJointsToDestroy': ['.']}}})")
                   .CreateAt({0, 200});
  auto& part = *link.Get<ChainPart>();
  // Four heavy hits leave the chain whole and a fifth with a damage of 1 breaks it, so it is the
  // number of hits that counts.
  for (int i = 0; i < 4; ++i) part.TakeDamage(1000, true);
  world.Run(1);
  EXPECT_NEAR(link.Position().y, 200, 2);
  part.TakeDamage(1, false);
  world.Run(3);
  EXPECT_EQ(link.Layer(), 16);
  EXPECT_LT(link.Position().y, 100);
}

// A hero runs through the chain, which must make it swing.
TEST_F(Hazards, ChainsSwing) {
  // The link needs a free rotation, or it couldn't turn about its hinge. The hinge is 5.5 above
  // its middle, which is also the farthest it can swing to one side.
  auto& link = MakeTemplate(R"({'layer': 11, 'components': {
      'BoxCollider': {'size': [5, 6], 'trigger': true},
      'Body': {'gravityScale': 30, 'drag': 1, 'fixedRotation': false},
      'HingeJoint': {'anchor': [0, 5.5]}, 'ChainPart': {}}})")
                   .CreateAt({0, 25});
  auto& hero = MakeFighter({-60, 20});
  world.Run(1);
  hero.Walk()->SetOverrideMovement(hero);
  float widest = 0;
  // 60 steps of 0.02 seconds at a speed of 100 make 120 units. So the hero gets from x -60 to
  // about 60 and passes the link at x 0 halfway.
  for (int i = 0; i < 60; ++i) {
    hero.Walk()->SetVelocityManually({100, 0});
    world.Run(0.02);
    // The largest distance is kept, because the link may have swung back by the end.
    widest = std::max(widest, std::abs(link.Position().x));
  }
  EXPECT_GT(widest, 2);
}

}  // namespace game
