// Tests the loot that lies on the ground after a player has opened a chest or cut a plant. The
// player must be able to pick up all of it by pressing the same key, without moving the hero.
#include "engine/canvas/Label.h"
#include "engine/device/Input.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/characters/movement/PhysicalTriggers.h"
#include "game/items/kinds/ToolItem.h"
#include "game/loot/DropManager.h"
#include "game/loot/pickups/CurrencyWorld.h"
#include "game/loot/pickups/ItemDropHolder.h"
#include "game/ui/messages/Interactions.h"
#include "game/world/chests/Chest.h"
#include "game/world/interaction/Toucher.h"
#include "game/world/locations/LocationPassage.h"
#include "game/world/resources/WorldResource.h"
#include "game/world/spawners/EnemySpawner.h"
#include "tests/game/world/RealPlacesTest.h"

namespace game {
namespace {

class Finds : public RealPlacesTest {
 protected:
  void PressF() {
    using Kind = engine::InputEvent::Kind;
    auto& input = app.world.Get<engine::Input>();
    input.Push({.kind = Kind::KeyDown, .key = engine::Key::F});
    Run(0.1);
    input.Push({.kind = Kind::KeyUp, .key = engine::Key::F});
    Run(0.2);
  }
  std::vector<ItemDropHolder*> Lying() { return app.world.scene.FindAll<ItemDropHolder>(); }
  bool IsInReach(const IInteractable& thing) {
    const auto& near = player->Object().GetInChildren<Toucher>()->Interactables();
    return std::ranges::find(near, &thing) != near.end();
  }

  // Moves the hero towards the object from one side, and stops as soon as the object is within
  // reach. Returns false if the hero can't stand anywhere on that side.
  bool StopAt(const engine::SceneObject& object, const IInteractable& thing, float side) {
    for (float away = 38; away > 0; away -= 6) {
      const engine::Vector2 place = object.Position() + engine::Vector2{side * away, 20};
      if (!GamePhysics::GroundBelow(place, 30) || GamePhysics::IsInsideDefault(place)) continue;
      GoTo(place);
      if (IsInReach(thing)) return true;
    }
    return false;
  }

  void FillBag() {
    while (Bag().FindEmptySlot()) Give("items/tools/sickle");
  }
  void Drop(const ItemAsset& asset) {
    DropManager::DropItem(asset.GetItemInstance(), player->Object().Position(), {40, 60});
    Run(1.5);
  }

  void Use(IInteractable& thing) {
    for (const auto& item : Bag().GetItems()) {
      if (item && !dynamic_cast<ToolItem*>(item.get())) Bag().RemoveItem(*item);
    }
    thing.Interact(*player);
    Run(2);
    const std::size_t out = Lying().size();
    for (std::size_t i = 0; i < out; ++i) PressF();
    thrown += out;
    for (auto* each : Lying()) {
      ++left;
      each->Object().SetActive(false);
    }
  }

  std::size_t thrown = 0, left = 0;
};

class FindsIn : public Finds, public testing::WithParamInterface<std::string> {};

TEST_P(FindsIn, AreWithinReachWithoutMoving) {
  Enter(GetParam());
  for (const char* tool : {"sickle", "hatchet", "pickaxe"}) {
    Give(std::string("items/tools/") + tool);
  }
  // Remove monsters and fights, which would disturb the test.
  for (auto* each : Place().GetAllInChildren<EnemySpawner>()) each->Object().SetActive(false);
  for (auto* each : Place().GetAllInChildren<PhysicalTriggerPlayer>()) {
    each->Object().SetActive(false);
  }
  for (auto* chest : Place().GetAllInChildren<Chest>()) {
    const engine::Vector2 at = chest->Object().Position();
    int sides = 0;
    for (const float side : {-1.0f, 1.0f}) {
      chest->ResetOpen();
      chest->SetInteractable(true);
      if (!StopAt(chest->Object(), *chest, side)) continue;
      ++sides;
      Use(*chest);
    }
    EXPECT_GT(sides, 0) << "the hero can't reach the chest at " << at.x << ", " << at.y;
    for (auto* coins : app.world.scene.FindAll<CurrencyWorld>()) {
      EXPECT_GT(coins->Object().Position().y, at.y - 16)
          << "coins have fallen off the platform at " << at.x;
      coins->Object().SetActive(false);
    }
  }
  EXPECT_LE(left * 20, thrown) << "too many items out of reach after opening chests";
  thrown = left = 0;
  for (auto* plant : Place().GetAllInChildren<WorldResource>()) {
    if (StopAt(plant->Object(), *plant, 1)) Use(*plant);
  }
  EXPECT_EQ(left, 0u) << "of " << thrown << " items from plants and rocks";
}

INSTANTIATE_TEST_SUITE_P(Place, FindsIn, testing::ValuesIn(AllPlaces()), NameOfPlace);

// The key picks up loot first, and leaves the location only when there is no loot. But loot for
// which the bag has no room must not keep the player from leaving.
TEST_F(Finds, DontKeepThePlayerFromLeaving) {
  const auto& apple = *assets.Get<ItemAsset>("items/food/apple");
  auto& way = *Place().GetAllInChildren<LocationPassage>().front();
  GoTo(way.Object().Get<engine::Collider>()->Bounds().Center());
  const auto* keys = app.world.scene.FindAll<InteractorUI>().front();
  ASSERT_EQ(keys->WorldTarget(), &way.Object());
  Drop(apple);
  EXPECT_FALSE(keys->WorldTarget());
  PressF();
  EXPECT_TRUE(Lying().empty());
  EXPECT_EQ(keys->WorldTarget(), &way.Object());
  Bag().RemoveAll(apple);
  FillBag();
  Drop(apple);
  EXPECT_EQ(Lying().size(), 1u);
  EXPECT_EQ(keys->WorldTarget(), &way.Object());
}

TEST_F(Finds, WithoutRoomInTheBagDontHideAChestsButton) {
  Enter("fernhollow");
  const auto chests = Place().GetAllInChildren<Chest>();
  const auto near = std::ranges::find_if(
      chests, [this](Chest* each) { return StopAt(each->Object(), *each, -1); });
  ASSERT_NE(near, chests.end());
  FillBag();
  const auto& precious = *assets.Get<ItemAsset>("items/chests/unique_pack");
  for (int i = 0; i < 3; ++i) Drop(precious);
  ASSERT_EQ(Lying().size(), 3u);
  const auto& buttons = app.world.scene.FindAll<InteractorUI>().front()->Object();
  const auto isOffered = [&buttons, name = (*near)->InteractableData().Name] {
    return std::ranges::any_of(buttons.GetAllInChildren<engine::Label>(),
                               [&name](const auto* each) { return each->Text() == name; });
  };
  EXPECT_TRUE(isOffered());
  // Once the bag has room for the items on the ground, they are more important than the chest.
  // There are only three buttons, so the chest loses its own.
  Bag().RemoveItem(*Bag().GetItems().front());
  EXPECT_FALSE(isOffered());
}

}  // namespace
}  // namespace game
