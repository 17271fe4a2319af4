// Tests which objects the player can use, and in which order their buttons appear.
#include "engine/canvas/CanvasGroup.h"
#include "game/characters/actors/Player.h"
#include "game/core/CharacterDatabase.h"
#include "game/presentation/widgets/fades/CanvasFades.h"
#include "game/world/interaction/Interactables.h"
#include "game/world/interaction/Toucher.h"
#include "tests/game/ArenaTest.h"

namespace game {
namespace {

// Places objects around a player and checks the list that the Toucher on the player's child object
// "Reach" keeps of them. Physics has to run for a moment after each change before that list is up
// to date. The order of an object also serves as its identity: Offered returns the orders in the
// list, and "used" holds the order of the object used last. The last test checks an element that
// fades in and out when touched, without the list.
class InteractionTest : public ArenaTest {
 protected:
  InteractionTest() {
    CharacterDatabase::SelectChar(CharacterDatabase::CreateChar(Class::Warrior, "Ivo"));
    MakeGround({0, -30}, {1000, 20});
    player = MakeBody({0, 0}, "Player", "'side': 'Ruvira'", R"({
        'name': 'Reach', 'layer': 12, 'components': {
          'BoxCollider': {'size': [20, 38], 'trigger': true}, 'Toucher': {'owner': '..'}}})")
                 .Object()
                 .Get<Player>();
    toucher = player->Object().GetInChildren<Toucher>();
  }

  Interactable& Put(float x, int order) {
    // The object is 30 wide and the player's reach 20, so they touch if their centres are less
    // than 25 apart. At x 200 an object is out of reach for a player at 0.
    auto& place = world.scene.Create("thing");
    place.SetPosition({x, 0});
    return Interactable::Create(
        place, BoxColliderData{{30, 30}, {}, true}, [this, order](Player&) { used = order; },
        [] { return IInteractable::Data{"thing"}; }, order);
  }
  std::vector<int> Offered() const {
    std::vector<int> orders;
    for (const auto* each : toucher->Interactables()) orders.push_back(each->Order());
    return orders;
  }

  Player* player = nullptr;
  Toucher* toucher = nullptr;
  int used = 0;
};

TEST_F(InteractionTest, OffersObjectsWithinReachInTheirOrder) {
  Put(0, 10);
  Put(5, 100);
  Interactable& last = Put(-5, 9);
  Put(200, 50);
  world.Run(0.2);
  // The highest order comes first, whatever the order of creation, which was 10, 100, 9.
  EXPECT_EQ(Offered(), (std::vector{100, 10, 9}));

  toucher->Interactables().front()->Interact(*player);
  EXPECT_EQ(used, 100);

  // The object is still within reach, but must leave the list all the same.
  last.DisableInteraction();
  world.Run(0.1);
  EXPECT_EQ(Offered(), (std::vector{100, 10}));

  player->Object().SetPosition({200, 0});
  world.Run(0.1);
  EXPECT_EQ(Offered(), (std::vector{50}));
}

// Something to pick up, such as loot from a chest. The hero can reach it from some distance.
class Find : public engine::Component, public IInteractable {
 public:
  int Order() const override { return 7; }
  bool IsPickup() const override { return true; }
  IInteractable::Data InteractableData() const override { return {"find"}; }
  void Interact(Player&) override {}
};

TEST_F(InteractionTest, PickupsArentOfferedThroughWalls) {
  auto& wall = MakeGround({25, 0}, {10, 60});
  auto& find = world.scene.Create("find");
  find.SetPosition({45, 0});
  // This object is put together by hand and not by Interactable::Create, so it needs its layer and
  // its trigger set here.
  find.SetLayer(static_cast<int>(PhysicalLayer::Interactable));
  // The trigger reaches from x 0 to 90 and so touches the player through the wall, which stands
  // between x 20 and 30.
  find.Add<engine::BoxCollider>([](auto& box) {
    box.SetSize({90, 30});
    box.SetTrigger(true);
  });
  find.Add<Find>();
  world.Run(0.2);
  EXPECT_TRUE(Offered().empty());
  // Nobody moves, and the trigger has touched the player all along. So the list must follow the
  // wall itself, and not only the moments when a contact begins or ends.
  wall.SetEnabled(false);
  world.Run(0.1);
  EXPECT_EQ(Offered(), (std::vector{7}));
  wall.SetEnabled(true);
  world.Run(0.1);
  EXPECT_TRUE(Offered().empty());
}

TEST_F(InteractionTest, DestroyedObjectsArentOffered) {
  Interactable& thing = Put(0, 1);
  world.Run(0.1);
  ASSERT_EQ(Offered(), (std::vector{1}));
  thing.Object().Destroy();
  // Offered calls Order on each pointer in the list, so none may be left to an object that has
  // been destroyed.
  world.Run(0.1);
  EXPECT_TRUE(Offered().empty());
}

TEST_F(InteractionTest, AnElementShowsWhileThePlayerIsThere) {
  auto& sign = MakeTemplate(R"({'layer': 12, 'components': {
      'BoxCollider': {'size': [30, 30], 'trigger': true}, 'CanvasGroup': {},
      'FadeUIOnTouch': {'canvasGroup': '.'}}})")
                   .CreateAt({200, 0});
  auto alpha = [&] { return sign.Get<engine::CanvasGroup>()->Alpha(); };
  world.Run(0.5);
  EXPECT_EQ(alpha(), 0);
  player->Object().SetPosition({200, 0});
  // After 0.1 seconds the fade must be under way but not complete. It has to be complete 0.6
  // seconds later.
  world.Run(0.1);
  EXPECT_GT(alpha(), 0);
  EXPECT_LT(alpha(), 1);
  world.Run(0.6);
  EXPECT_EQ(alpha(), 1);
  player->Object().SetPosition({0, 0});
  world.Run(0.6);
  EXPECT_EQ(alpha(), 0);
}

}  // namespace
}  // namespace game
