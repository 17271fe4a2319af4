// Tests that every hero can reach everything that can be used or touched, and that these objects
// stand on the ground.
#include "engine/device/Input.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/physics/GroundCollider.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/foundation/Interaction.h"
#include "game/world/arenas/Sublocation.h"
#include "game/world/interaction/LocalPassage.h"
#include "game/world/mechanisms/CrystalTotem.h"
#include "tests/game/world/RealPlacesTest.h"
#include "tests/game/world/Walker.h"

namespace game {
namespace {

class OnFoot : public RealPlacesTest {
 protected:
  // Surrounds the ground of a place and adds 100 units at the top, so the walker has room above
  // the highest ground. Colliders without pieces don't extend the area. At least one ground
  // collider is required, because at(0) throws otherwise.
  static engine::Rect AreaOf(const engine::SceneObject& place) {
    constexpr float aboveGround = 100;
    const auto grounds = place.GetAllInChildren<engine::GroundCollider>();
    engine::Rect area = grounds.at(0)->Bounds();
    for (const auto* each : grounds) {
      if (!each->Pieces().empty()) {
        area = area.Including(each->Bounds().min).Including(each->Bounds().max);
      }
    }
    area.max.y += aboveGround;
    return area;
  }

  // Translates colliders into the walker's simpler world. Triggers on the ground layer are left
  // out, since they don't carry anyone. One-way colliders become boards even if they are tall,
  // because that is tested before the gate rule.
  static Walker MakeWalker(const engine::SceneObject& place) {
    Walker walker(AreaOf(place));
    for (const auto* each : place.GetAllInChildren<engine::Collider>()) {
      const auto layer = static_cast<PhysicalLayer>(each->Object().Layer());
      if (layer == PhysicalLayer::Water) walker.AddWater(each->Bounds());
      if (layer != PhysicalLayer::Ground || each->IsTrigger()) continue;
      // Leave out doors and gates, because the player can open them.
      const bool isGate = !dynamic_cast<const engine::GroundCollider*>(each) &&
                          each->Bounds().Height() > each->Bounds().Width();
      for (const auto& piece : each->Pieces()) {
        if (each->IsOneWay()) {
          walker.AddBoard(piece.Bounds());
        } else if (!isGate) {
          walker.AddGround(piece);
        }
      }
    }
    walker.AddLifts(place);
    return walker;
  }

  static void WalkThrough(const engine::SceneObject& place, Walker& walker, engine::Vector2 start) {
    walker.WalkFrom(start);
    const auto doors = place.GetAllInChildren<LocalPassage>(true);
    // One door may lead to another that was tested earlier in the same round. If three doors can
    // be reached only in reverse order, each round opens one, so as many rounds as doors are
    // enough.
    for (std::size_t passed = 0; passed < doors.size(); ++passed) {
      for (const auto* each : doors) {
        const auto* other = each->Other();
        const auto* door = each->Object().Get<engine::Collider>();
        if (other && door && walker.Reaches(door->Bounds()))
          walker.WalkFrom(AtFeet(other->Object()));
      }
    }
  }
  static engine::Vector2 AtFeet(const engine::SceneObject& thing) {
    // Starts slightly above the object's position, so that the walk doesn't begin inside the
    // ground.
    constexpr engine::Vector2 aboveGround{0, 5};
    return thing.Position() + aboveGround;
  }

  static void ExpectInReach(const engine::SceneObject& place, engine::Vector2 start) {
    Walker walker = MakeWalker(place);
    WalkThrough(place, walker, start);
    for (const auto* each : place.GetAllInChildren<engine::Collider>(true)) {
      const engine::SceneObject& thing = each->Object();
      if (!thing.Get<IInteractable>() && !thing.Get<ITouchable>()) continue;
      // Positions in messages are relative to the place, so they match its content even for an
      // island that was moved aside.
      const engine::Vector2 at = thing.Position() - place.Position();
      std::ostringstream where;
      where << thing.Parent()->name << "/" << thing.name << " at " << at.x << ", " << at.y;
      EXPECT_TRUE(walker.Reaches(each->Bounds())) << where.str();
      // NPCs, and objects without a sprite of their own, needn't stand on the ground.
      if (!thing.Get<engine::SpriteRenderer>()) continue;
      ExpectOnGround(thing.Position(), where.str());
    }
    // Only one of these fountains appears at a time, so test all positions at which one can appear.
    for (const auto* fountains : place.GetAllInChildren<CrystalTotemSpawner>()) {
      constexpr float halfAFountain = 20;
      for (const auto* each : fountains->Object().Children()) {
        // Tests the ground under both sides of a fountain, 20 units from its middle, so none can
        // hang over an edge.
        for (float aside : {-halfAFountain, halfAFountain}) {
          ExpectOnGround(each->Position() + engine::Vector2{aside, 0},
                         "a fountain at " + each->name);
        }
      }
    }
  }
  static void ExpectOnGround(engine::Vector2 foot, const std::string& what) {
    constexpr engine::Vector2 above{0, 5};
    // The search starts 5 units above the foot, so it also finds ground that the object has sunk
    // into a little. With the foot at 40, ground at 42 passes and ground at 36 fails. Finding no
    // ground within 100 units fails too.
    const auto ground = GamePhysics::GroundBelow(foot + above, 100);
    EXPECT_TRUE(ground && std::abs(ground->y - foot.y) < 3) << what << " isn't on the ground";
  }
};

class OnFootIn : public OnFoot, public testing::WithParamInterface<std::string> {};

TEST_P(OnFootIn, EveryUsableObjectCanBeReached) {
  Enter(GetParam());
  ExpectInReach(Place(), LocationManager::Instance()->CurrentLocation()->StartPosition());
}

INSTANTIATE_TEST_SUITE_P(Place, OnFootIn, testing::ValuesIn(AllPlaces()), NameOfPlace);

// The location contains only some of the islands at a time, so create all of them here.
TEST_F(OnFoot, EveryUsableObjectOnEachIslandCanBeReached) {
  Enter("leaves");
  int islands = 0;
  const auto folder = std::filesystem::path(SOURCE_FOLDER) / "content/locations/leaves";
  for (const auto& file : std::filesystem::directory_iterator(folder)) {
    const std::string key = "locations/leaves/" + file.path().stem().string();
    auto& island = assets.Get<engine::Template>(key)->CreateAsleep(&Place());
    const auto* sublocation = island.Get<Sublocation>();
    // The folder may hold templates that aren't islands. Those without a Sublocation, or with an
    // empty ground tilemap, are skipped.
    if (sublocation && sublocation->GroundTilemap().LocalBounds().Width() > 0) {
      SCOPED_TRACE(key);
      // Islands are placed 2000 units apart, starting at x 2000, and moved before they are
      // activated. This keeps their colliders away from the loaded location and from each other.
      island.SetPosition({2000.0f * static_cast<float>(++islands), 0});
      island.SetActive(true);
      ExpectInReach(island, island.Find("From")->Position() + engine::Vector2{8, 40});
    }
    island.Destroy();
  }
  // Guards against a loop that tests nothing, for example if the files move or the filter rejects
  // them.
  EXPECT_GE(islands, 10);
}

// Tests two assumptions of the class Walker: how far and how high a running hero jumps.
TEST_F(OnFoot, HeroesJumpAsFarAsTheWalkerAssumes) {
  Enter("larkmoor");
  auto press = [this](engine::Key key) {
    app.world.Get<engine::Input>().Push({.kind = engine::InputEvent::Kind::KeyDown, .key = key});
  };
  // The key is never released, so the hero is already running when he jumps and keeps running in
  // the air.
  press(engine::Key::Right);
  Run(0.5);
  const engine::Vector2 start = player->Object().Position();
  press(engine::Key::Space);
  float highest = 0, farthest = 0;
  for (int frame = 0; frame < 45; ++frame) {
    Run(0.02);
    const engine::Vector2 way = player->Object().Position() - start;
    highest = std::max(highest, way.y);
    // Counts distance only while the hero is above his starting height, so running on after
    // landing doesn't lengthen the jump. The 45 frames cover 0.9 seconds.
    if (way.y > 0) farthest = way.x;
  }
  EXPECT_GE(highest, Walker::upwards * Walker::step);
  // The height is limited from both sides. A lower jump would let the walker reach places that
  // heroes can't, and a jump one step higher would make it too strict.
  EXPECT_LT(highest, (Walker::upwards + 1) * Walker::step);
  EXPECT_GE(farthest, Walker::byALeap * Walker::step);
}

}  // namespace
}  // namespace game
