/*
 * Runs the visual effects in a small arena and checks what is on the screen after a given time.
 * Effects are built from JSON templates, and after-images and stuck projectiles come from pools.
 * So the tests look at whether an object is active, not whether it exists, and also check that a
 * finished object is used again. Times add up within a test, because the world keeps running
 * between the checks.
 */
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Canvases.h"
#include "engine/canvas/Image.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "game/characters/looks/Arrowhead.h"
#include "game/characters/looks/NailedEffect.h"
#include "game/characters/looks/StunFlash.h"
#include "game/core/GameSettings.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/foundation/Pools.h"
#include "game/presentation/visuals/SpriteAfterImage.h"
#include "tests/game/ArenaTest.h"

namespace game {

// Tests effects on the screen that show the state of a character, apart from the animations of its
// own figure: the grey screen of a stun, after-images, and projectiles that stick in the body.
class StatusVisuals : public ArenaTest {
 protected:
  // The pool and the trail template must be in place before a test moves a figure, since
  // after-images are made from them. The ground's upper edge is at y = 0.
  StatusVisuals() {
    world.Add<engine::RenderSystem>();
    world.Add<engine::Canvases>();
    settings.Initialize();
    world.Make<Pooler>("pool");
    shown.TrailTemplate =
        engine::Ref(&MakeTemplate("{'name': 'trail', 'components': {'SpriteRenderer': {}, 'Trail': "
                                  "{'spriteRenderer': '.'}}}"));
    MakeGround({0, -50}, {4000, 100});
  }
  // The after-images that are visible at present.
  std::vector<engine::SpriteRenderer*> Trails() {
    std::vector<engine::SpriteRenderer*> seen;
    // Without the argument true, FindAll leaves out inactive objects, so faded after-images that
    // wait in the pool aren't counted.
    for (Trail* trail : world.scene.FindAll<Trail>()) {
      seen.push_back(trail->Object().Get<engine::SpriteRenderer>());
    }
    return seen;
  }

  GameSettings settings;
};

TEST_F(StatusVisuals, OnlyAStunTurnsTheScreenGrey) {
  Character& player = MakeFighter({0, 20});
  auto& flash = *MakeTemplate(R"({'components': {'CanvasGroup': {}, 'Image': {'enabled': false},
      'StunFlash': {'flashImage': '.', 'canvasGroup': '.'}}})")
                     .Create()
                     .Get<StunFlash>();
  auto& image = *flash.Object().Get<engine::Image>();
  flash.Initialize(player);
  auto apply = [&](EffectKind kind) {
    player.Effectable().TryApplyEffect(MakeEffect(kind, 1), &player);
  };
  // Frost comes first, while the image is still disabled from the template. After a stun, the
  // check couldn't tell which effect had enabled it.
  apply(EffectKind::Frost);
  world.Run(0.5);
  EXPECT_FALSE(image.Enabled());
  apply(EffectKind::Stun);
  world.Run(0.1);
  // The grey is still fading in after 0.1 seconds. It has reached its full 0.5 at 0.6 seconds, and
  // is gone at 1.5.
  EXPECT_NEAR(image.Color().a, 0.2f, 0.05f);
  world.Run(0.5);
  EXPECT_EQ(image.Color().a, 0.5f);
  world.Run(0.9);
  EXPECT_FALSE(image.Enabled());

  // The setting works at once, without a frame in between. It hides the whole CanvasGroup and
  // leaves the image's own state alone.
  GameSettings::Other().WhiteFlashStunEffect.SetValue(false);
  EXPECT_EQ(flash.Object().Get<engine::CanvasGroup>()->Alpha(), 0);
  GameSettings::Other().WhiteFlashStunEffect.SetValue(true);
  EXPECT_EQ(flash.Object().Get<engine::CanvasGroup>()->Alpha(), 1);
}

TEST_F(StatusVisuals, AfterImagesStayWhereASpriteHasBeen) {
  for (bool isRage : {false, true}) {
    engine::SceneObject& figure = world.scene.Create("figure");
    auto& sprite = figure.Add<engine::SpriteRenderer>();
    sprite.SetSortingOrder(5);
    sprite.color = {1, 0, 0};
    figure.SetLocalScale({-2, 2});
    auto set = [&](SpriteAfterImage& images) {
      images.SetSpriteRenderer(&sprite);
      images.distancePerSpawn = 10;
    };
    SpriteAfterImage& images =
        isRage ? figure.Add<BerserkerEffect>(set) : figure.Add<SpriteAfterImage>(set);
    // 9 units are less than distancePerSpawn, so no image appears. The jump to 100 leaves a single
    // image however far it goes, and the last 9 units to 109 add none.
    figure.SetPosition({9, 0});
    world.Frames(2);
    EXPECT_EQ(Trails().size(), 0u);
    figure.SetPosition({100, 0});
    world.Frames(2);
    figure.SetPosition({109, 0});
    world.Frames(2);
    ASSERT_EQ(Trails().size(), 1u);
    EXPECT_EQ(Trails()[0]->Object().Position(), (engine::Vector2{100, 0}));
    // The negative scale must be copied too, or the image of a mirrored figure would face the
    // other way. Its sorting order is one lower than the sprite's 5, so it lies behind.
    EXPECT_EQ(Trails()[0]->Object().Scale(), (engine::Vector2{-2, 2}));
    EXPECT_EQ(Trails()[0]->SortingOrder(), 4);
    EXPECT_LT(Trails()[0]->color.a, 1);
    world.Run(0.3);
    EXPECT_EQ(Trails().size(), 0u);

    // The object of an after-image that has faded is reused for the next one. If the figure is
    // destroyed, its after-images must still fade to the end.
    figure.SetPosition({200, 0});
    world.Frames(1);
    EXPECT_EQ(world.scene.FindAll<Trail>(true).size(), 1u);
    images.Object().Destroy();
    world.Run(0.1);
    EXPECT_EQ(Trails().size(), 1u);
    world.Run(0.3);
    EXPECT_EQ(Trails().size(), 0u);
    // Empties the pool, so that the second pass, with BerserkerEffect, starts without Trail
    // objects and its count of 1 is its own.
    Pooler::Instance()->DestroyAllObjects();
    world.Frames(1);
    EXPECT_EQ(world.scene.FindAll<Trail>(true).size(), 0u);
  }
}

TEST_F(StatusVisuals, ProjectilesStickInWhatTheyHitUntilItDies) {
  engine::TemplateOf<NailedEffectV2> arrow =
      engine::Ref(&MakeTemplate("{'name': 'arrow', 'components': {'NailedEffectV2': {}}}"));
  engine::TemplateOf<NailedEffect> old = engine::Ref(&MakeTemplate(
      "{'components': {'SpriteRenderer': {}, 'NailedEffect': {'spriteRenderer': '.'}}}"));
  Character& target = MakeFighter({0, 20});
  auto& collider = *target.Object().Get<engine::Collider>();
  auto shoot = [&] {
    auto& first = PoolerV3::GetObject(arrow);
    first.Spawn(collider, {1, 1}, 30, {5, 25});
    auto& second = Pooler::GetObject(old);
    second.Spawn(collider, nullptr, {1, 1}, 30, {5, 25});
    return std::pair{&first.Object(), &second.Object()};
  };
  auto [first, second] = shoot();
  // Moving the target by 100 must carry both projectiles along, from x = 5 to 105.
  target.Object().SetPosition({100, 20});
  for (const engine::SceneObject* stuck : {first, second}) {
    EXPECT_EQ(stuck->Position(), (engine::Vector2{105, 25}));
    EXPECT_TRUE(stuck->IsActive());
  }
  world.Run(5.1);
  EXPECT_FALSE(first->IsActive() || second->IsActive());

  // The pools must hand out the same two objects again. The checks below rely on this, as they
  // still look at first and second.
  EXPECT_EQ(shoot(), (std::pair{first, second}));
  // Death must release the projectiles at once and detach them from the body, long before their 5
  // seconds are over.
  target.Damageable()->AbsoluteKill();
  EXPECT_FALSE(first->IsActive() || second->IsActive());
  EXPECT_FALSE(first->IsChildOf(target.Object()) || second->IsChildOf(target.Object()));
  shoot();
  EXPECT_FALSE(first->IsActive() || second->IsActive());
}

// Arrows hit a target at different depths. Each arrow must then be moved so that players see its
// tip inside of the target. If that isn't possible, the arrow must disappear.
TEST_F(StatusVisuals, StuckProjectilesHaveTheirTipsInTheTarget) {
  engine::TemplateOf<NailedEffectV2> arrow =
      engine::Ref(&MakeTemplate("{'components': {'NailedEffectV2': {}, 'Arrowhead': {}}}"));
  engine::Collider& ground = MakeGround({50, 50}, {10, 10});
  // The strike at y = 54 is almost 4000 units away from either end of this collider, so no place
  // near it can show the arrow.
  engine::Collider& unseen = MakeGround({100, 50}, {10, 8000});
  engine::Collider& foe = *MakeFighter({0, 20}).Object().Get<engine::Collider>();
  engine::Collider& boar = *MakeFighter({200, 20}).Object().Get<engine::Collider>();
  // With this offset, the arrow that flies at the boar from the left ends 12 units further out, at
  // 178 instead of 190. The arrow from above stays at 34.
  boar.Object().Add<StuckArrowOffset>([](StuckArrowOffset& girth) { girth.beyondShape = 12; });
  struct {
    engine::Collider& struck;
    engine::Vector2 at;
    // Where the arrow must end up, or nothing if it must disappear. For the first row, the
    // ground's upper edge is at 55, so a tip 5 units deep is at 50, 10 below the arrow's position
    // of 60.
    std::optional<engine::Vector2> stuck;
    float rotation = -90;
  } cases[] = {
      // The arrow sticks 5 units deep, whatever depth it had reached.
      {ground, {50, 54}, engine::Vector2{50, 60}},
      {foe, {0, 34}, engine::Vector2{0, 34}},
      {boar, {200, 34}, engine::Vector2{200, 34}},
      {boar, {190, 20}, engine::Vector2{178, 20}, 0},
      // Moved inwards: the visible body doesn't reach the edge of the collider.
      {foe, {8, 45}, engine::Vector2{4, 35}},
      {ground, {50, 59}, engine::Vector2{50, 60}},
      {ground, {56, 54}, std::nullopt},  // the arrow has only grazed the corner
      {unseen, {100, 54}, std::nullopt},
  };
  for (const auto& [struck, at, place, rotation] : cases) {
    auto& stuck = PoolerV3::GetObject(arrow);
    stuck.Spawn(struck, {1, 1}, rotation, at);
    EXPECT_EQ(stuck.Object().IsActive(), place.has_value());
    // An arrow that has disappeared has no place to compare, and this also skips Release for it.
    if (!place) continue;
    EXPECT_LT(Distance(stuck.Object().Position(), *place), 0.01f) << at.x;
    stuck.Release();
  }
}

}  // namespace game
