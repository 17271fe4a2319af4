// Tests what players see and hear in fights, and whether they have time to react. The hero and the
// monsters come from the game's own content files.
#include <algorithm>
#include <limits>

#include "engine/graphics/Camera.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/animation/Animator.h"
#include "engine/sound/AudioSystem.h"
#include "game/characters/ai/EnemyAttackManager.h"
#include "game/characters/damage/ZoneMarker.h"
#include "game/characters/movement/Walk.h"
#include "game/characters/stats/StatName.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/effects/status/Effectable.h"
#include "game/presentation/sound/SoundPlayers.h"
#include "game/presentation/texts/FloatingText.h"
#include "game/presentation/texts/FloatingTextSimple.h"
#include "game/skills/SkillCaster.h"
#include "tests/Templates.h"
#include "tests/game/RealHero.h"

namespace game {
namespace {

class ReadableFights : public RealHeroTest {
 protected:
  ReadableFights() {
    view.Add<engine::Camera>();
    view.SetPosition({0, 60});
    player->Walk()->SetMoveInput(nullptr);
  }

  // Creates a monster that only stands there, without attacking.
  Character& Bring(const std::string& kind, engine::Vector2 place) {
    auto& foe = *assets.Get<engine::Template>("characters/monsters/" + kind)
                     ->CreateAt(place)
                     .Get<Character>();
    foe.Object().GetInChildren<EnemyAttackManager>()->SetEnabled(false);
    foe.Walk()->SetMoveInput(nullptr);
    Run(0.3);
    return foe;
  }
  static float Lost(const Character& character) {
    const Health& health = character.Stats().health;
    return health.MaxValue() - health.CurrentValue();
  }
  bool Cast(const std::string& skill) {
    auto& cast = *player->Object().Find(skill)->Get<Skill>();
    cast.SetRank(1);
    return player->SkillCaster().TryCast(cast);
  }

  ZoneMarker& Mark(engine::Vector2 size, engine::Vector2 place) {
    auto kind = assets.Get<engine::Template>("effects/visuals/zone_marker");
    ZoneMarker& marker = PoolerV3::GetObject(engine::TemplateOf<ZoneMarker>(kind.Get()));
    marker.Initialize(size, place);
    return marker;
  }
  // Returns the lowest height at which the marker (the warning area of an attack) is painted
  // between two x positions. If nothing of the marker is painted there, returns a very large
  // number.
  float LowestOf(const ZoneMarker& marker, float from, float to) {
    const auto texture = marker.Object().Get<engine::SpriteRenderer>()->Sprite()->texture;
    const engine::DrawList& list = app.world.Get<engine::RenderSystem>().Paint();
    float lowest = std::numeric_limits<float>::max();
    for (const auto& batch : list.Batches()) {
      if (batch.texture != texture) continue;
      for (auto i = batch.firstIndex; i < batch.firstIndex + batch.indexCount; ++i) {
        const engine::Vector2 place = list.Vertices()[list.Indices()[i]].position;
        if (place.x > from && place.x < to) lowest = std::min(lowest, place.y);
      }
    }
    return lowest;
  }

  engine::SceneObject& view = app.world.scene.Create("view");
};

TEST_F(ReadableFights, AttacksAlsoHitEnemiesRightBehindTheHero) {
  Character& behind = Bring("zombie", {-15, 20});
  Character& farther = Bring("zombie", {-45, 20});
  player->Walk()->LookRight();
  ASSERT_TRUE(Cast("BaseStrike"));
  Run(0.5);
  EXPECT_GT(Lost(behind), 0);
  EXPECT_EQ(Lost(farther), 0);
}

// Each attack shows a flash. With a high attack speed, the flash of one attack may still be visible
// when the next attack hits. The flash must then begin anew, so that it is seen for each hit.
TEST_F(ReadableFights, EachOfManyQuickBlowsFlashes) {
  struct Blows : engine::Tracked {
    std::vector<int> framesSeen;
    void Begin(bool begins) {
      if (begins) framesSeen.push_back(0);
    }
  } blows;
  player->Stats().AddModifier(StatName::AttackSpeed, 60, ModifierType::Flat);
  engine::SceneObject& strike = *player->Object().Find("BaseStrike");
  const auto* flash = strike.Find("Slash")->Get<engine::SpriteRenderer>();
  strike.Get<Skill>()->ActionEvent.Add(&blows, &Blows::Begin);
  for (int frame = 0; frame < 60; ++frame) {
    Cast("BaseStrike");
    Run(0.02);
    if (!blows.framesSeen.empty()) blows.framesSeen.back() += flash->IsRunning() && flash->Sprite();
  }
  ASSERT_GT(blows.framesSeen.size(), 3u);
  blows.framesSeen.pop_back();  // the last attack hasn't ended yet
  EXPECT_THAT(blows.framesSeen, testing::Each(testing::Ge(5)));
}

// The skill Lunge carries the hero forward. Afterwards, the victim must be in front of the hero, or
// so close behind the hero's back that the next attack still hits it.
TEST_F(ReadableFights, AChargeDoesntLeaveItsVictimBehind) {
  constexpr float againstTheBack = -16;
  for (float distance : {18.0f, 45.0f, 80.0f}) {
    player->Object().SetPosition({0, 20});
    player->Walk()->LookRight();
    Character& victim = Bring("zombie", {distance, 20});
    player->Object().Find("Lunge")->Get<Skill>()->SetCurrentCharges(1);
    ASSERT_TRUE(Cast("Lunge"));
    Run(0.9);
    const float ahead = victim.Object().Position().x - player->Object().Position().x;
    EXPECT_GT(ahead, againstTheBack) << "from " << distance;
    EXPECT_LT(ahead, 75) << "from " << distance;
    victim.Object().Destroy();
    Run(0.02);
  }
}

TEST_F(ReadableFights, AMarkLiesOnTheGroundThatIsThere) {
  engine::Template hill = engine::MakeTemplate(R"({"components": {"GroundCollider": {}, "Tilemap": {
      "map": {"legend": {"#": "locations/tiles/earth", "/": "locations/tiles/up"},
              "rows": ["          #", "    /######"]}}}})");
  hill.CreateAt({96, 0});
  view.SetPosition({200, 20});
  const ZoneMarker& marker = Mark({160, 50}, {204, 19});
  Run(0.3);
  constexpr float inTheGrass = 6;
  EXPECT_NEAR(LowestOf(marker, 125, 159), 0 - inTheGrass, 0.5f) << "before the slope";
  EXPECT_NEAR(LowestOf(marker, 167, 169), 8 - inTheGrass, 1) << "in its middle";
  EXPECT_NEAR(LowestOf(marker, 178, 254), 16 - inTheGrass, 0.5f) << "on the hill";
  EXPECT_NEAR(LowestOf(marker, 258, 271), 32 - inTheGrass, 0.5f) << "on the step";
}

TEST_F(ReadableFights, AMarkStaysOnALiftThatMoves) {
  auto& lift = app.world.scene.Create("lift");
  lift.SetPosition({200, 50});
  lift.Add<engine::BoxCollider>([](auto& box) { box.SetSize({60, 6}); });
  view.SetPosition({200, 20});
  const ZoneMarker& marker = Mark({40, 50}, {200, 70});
  constexpr float inTheGrass = 6;
  for (const float height : {50, 65, 80}) {
    lift.SetPosition({200, height});
    Run(0.3);
    EXPECT_NEAR(LowestOf(marker, 180, 220), height + 3 - inTheGrass, 0.5f);
  }
  lift.SetPosition({200, 150});
  Run(0.3);
  EXPECT_GT(LowestOf(marker, 180, 220), 1000) << "drawn where the lift was";
}

TEST_F(ReadableFights, ABlockIsSeenWhereTheBlowCameFrom) {
  Character& foe = Bring("zombie", {30, 20});
  const engine::SceneObject& arc = *player->Object().Find("BlockFlash");
  for (const float side : {1.0f, -1.0f, 1.0f}) {
    foe.Object().SetPosition({side * 30, 20});
    for (const bool looksRight : {true, false}) {
      looksRight ? player->Walk()->LookRight() : player->Walk()->LookLeft();
      HitResult blow{.damage = 1, .blocked = true};
      blow.target = player;
      blow.attacker = &foe;
      player->Stats().health.DamageTakenEvent(blow);
      EXPECT_GT((arc.Position().x - player->Object().Position().x) * side, 5) << looksRight;
      EXPECT_GT(arc.WorldTransform().x.x * side, 0) << looksRight;
    }
  }
}

TEST_F(ReadableFights, TheDeadLieOnTheGroundThatIsThere) {
  engine::Template hill = engine::MakeTemplate(R"({"components": {"GroundCollider": {}, "Tilemap": {
      "map": {"legend": {"#": "locations/tiles/earth", "/": "locations/tiles/up"},
              "rows": ["    /######", "   /#######", "  /########", " /#########"]}}}})");
  hill.CreateAt({96, 0});
  view.SetPosition({150, 60});
  auto tiltAt = [&](engine::Vector2 place) {
    Character& troll = Bring("troll", place);
    troll.Stats().health.TakeDamage({1e9f, DamageType::Magic, player});
    Run(1.5);
    const engine::Vector2 along = troll.Object().Find("Figure")->WorldTransform().x;
    troll.Object().Destroy();
    Run(0.02);
    return std::abs(along.y / along.x);
  };
  EXPECT_NEAR(tiltAt({60, 20}), 0, 0.02f);
  EXPECT_GT(tiltAt({144, 60}), 0.5f);
  EXPECT_NEAR(tiltAt({210, 80}), 0, 0.02f) << "over the edge";
}

TEST_F(ReadableFights, TheHeroWearsARimAmongHisFoesOnly) {
  auto rimmed = [&] {
    const engine::DrawList& list = app.world.Get<engine::RenderSystem>().Paint();
    return std::ranges::any_of(list.Vertices(), [](const engine::Vertex& each) {
      return each.color[0] == 0xa8 && each.color[1] == 0xd8 && each.color[2] == 0xff;
    });
  };
  EXPECT_FALSE(rimmed());
  engine::Ref<Character> wolf = &Bring("wolf", {12, 20});
  Run(0.5);
  EXPECT_TRUE(rimmed());
  wolf->Object().Destroy();
  Run(1.5);
  EXPECT_FALSE(rimmed());
}

TEST_F(ReadableFights, ArchersDontShootOnceTheyAreOffTheScreen) {
  for (bool runsAway : {false, true}) {
    player->Object().SetPosition({0, 20});
    view.SetPosition({0, 60});
    Character& archer = Bring("skeleton_archer", {100, 20});
    archer.Walk()->LookLeft();
    auto& shot = *archer.Object().Find("Shot")->Get<Skill>();
    const float before = Lost(*player);
    ASSERT_TRUE(archer.SkillCaster().TryCast(shot));
    Run(0.3);
    if (runsAway) view.SetPosition({-100, 60});
    Run(1.5);
    EXPECT_EQ(Lost(*player) > before, !runsAway);
    archer.Object().Destroy();
    Run(0.02);
  }
}

// A mage may have several spells that freeze an enemy. Even if they hit a boss again and again, the
// boss must be able to move for a good part of the time.
TEST_F(ReadableFights, BossesCantBeFrozenForLong) {
  for (const char* kind : {"ogre", "death_knight", "wyvern", "ink_djinn", "yeti", "the_blot",
                           "blank_drake", "ink_ogre", "ink_knight", "ink_wyvern"}) {
    Character& guardian = Bring(kind, {100, 30});
    int frozen = 0;
    constexpr int frames = 600;
    for (int i = 0; i < frames; ++i) {
      if (i % 60 == 0) {
        guardian.Effectable().TryApplyEffect(MakeEffect(EffectKind::Freezing, 3), player);
      }
      Run(0.02);
      frozen += guardian.Effectable().Immobilized();
    }
    EXPECT_GT(frozen, 0) << kind;
    EXPECT_LT(frozen, frames * 0.6f) << kind;
    guardian.Object().Destroy();
    Run(0.02);
  }
}

// Two kinds of ice can hold the hero at the same time: Freezing by a monster, and EthernalFreezing,
// which saves the hero from a deadly hit. When one of them ends, the hero's figure must not move
// yet.
TEST_F(ReadableFights, AFrozenFigureStandsStillUntilAllIceIsGone) {
  const auto& figure = *player->Object().Find("Figure")->Get<engine::Animator>();
  for (const auto& [first, last] :
       {std::pair(EffectKind::Freezing, EffectKind::EthernalFreezing),
        std::pair(EffectKind::EthernalFreezing, EffectKind::Freezing)}) {
    player->Effectable().TryApplyEffect(MakeEffect(first, 1));
    player->Effectable().TryApplyEffect(MakeEffect(last, 2));
    Run(1.5);
    EXPECT_FALSE(figure.Enabled()) << engine::NameOf(last) << " still holds him";
    Run(1);
    EXPECT_TRUE(figure.Enabled());
  }
}

TEST_F(ReadableFights, ThrownBottlesSoundLikeABlowAndChokingDoesnt) {
  struct Ear : engine::Tracked {
    engine::Ref<SoundGroup> armour;
    int clangs = 0;
    void Hear(const engine::AudioSource&, const engine::AudioClip& clip, float) {
      const auto isClip = [&clip](const auto& each) { return each.Get() == &clip; };
      clangs += std::ranges::any_of(armour->audioClips, isClip);
    }
  } ear;
  assets.Get<engine::Template>("presentation/audio_manager")->Create();
  ear.armour = assets.Get<SoundGroup>("characters/blows/armour");
  app.world.Get<engine::AudioSystem>().Started.Add(&ear, &Ear::Hear);
  Character& goblin = Bring("goblin", {30, 20});
  goblin.Object().Find("Mind")->SetActive(false);
  goblin.Stats().AddModifier(StatName::Health, 1e6f, ModifierType::Flat);
  Health& health = player->Stats().health;
  health.TakeDamage(HitData(1, DamageType::Physic, &goblin));
  EXPECT_EQ(ear.clangs, 1);
  Run(0.2);
  health.DealAbsoluteDamage(1);
  EXPECT_EQ(ear.clangs, 1);

  // Bottles are thrown at a hero who attacks from the same spot for some time.
  assets.Get<engine::Template>("locations/things/thrown_bottles")->CreateAt({0, 0});
  for (int i = 0; i < 8; ++i) {
    goblin.Stats().health.TakeDamage(HitData(1, DamageType::Physic, player));
    Run(0.4);
  }
  EXPECT_EQ(ear.clangs, 2);
}

// An ogre leaps at heroes who attack from a distance. After a leap it must pause, so that the hero
// has time to get away.
TEST_F(ReadableFights, AnOgreStaysDownForAMomentAfterALeap) {
  player->Stats().AddModifier(StatName::Health, 1e6f, ModifierType::Flat);
  Character& ogre = Bring("ogre", {80, 30});
  ogre.Walk()->LookLeft();
  ASSERT_TRUE(ogre.SkillCaster().TryCast(*ogre.Object().Find("Leap")->Get<Skill>()));
  ogre.Object().GetInChildren<EnemyAttackManager>()->SetEnabled(true);
  constexpr float step = 0.02f, longest = 6;
  auto waitForBlow = [&] {
    const float before = Lost(*player);
    float waited = 0;
    for (; waited < longest && Lost(*player) <= before; waited += step) Run(step);
    return waited;
  };
  ASSERT_LT(waitForBlow(), longest);
  const float next = waitForBlow();
  EXPECT_GT(next, 1.8f);
  EXPECT_LT(next, longest);
}

TEST_F(ReadableFights, ATrollHealsWhileNobodyStrikesHim) {
  for (const auto& [kind, least, most] :
       {std::tuple{"troll", 0.53f, 0.6f}, {"old_troll", 0.51f, 0.53f}, {"whelp", 0.5f, 0.501f}}) {
    SCOPED_TRACE(kind);
    Character& troll = Bring(kind, {100, 20});
    Health& health = troll.Stats().health;
    health.ChangeHealth(-health.MaxValue() / 2, nullptr);
    Run(5);
    EXPECT_GE(health.CurrentValue(), health.MaxValue() * least);
    EXPECT_LT(health.CurrentValue(), health.MaxValue() * most);
    troll.Object().Destroy();
    Run(0.02);
  }
}

// Blots are monsters that dive at the hero. They must not all dive at the same moment: players need
// time to see each one coming and to turn to it.
TEST_F(ReadableFights, BlotsDiveOneAfterTheOther) {
  player->Stats().AddModifier(StatName::Health, 1e6f, ModifierType::Flat);
  std::vector<std::pair<Character*, float>> blots;
  for (const float x : {110.0f, 120.0f, 130.0f}) {
    auto& blot = Bring("blot", {x, 20});
    blot.Walk()->LookLeft();
    blots.emplace_back(&blot, x);
  }
  for (auto& [blot, x] : blots)
    blot->Object().GetInChildren<EnemyAttackManager>()->SetEnabled(true);
  std::vector<int> arrivals;  // the numbers of the frames in which a blot has dived past the hero
  for (int frame = 0; frame < 400; ++frame) {
    Run(0.02);
    for (auto& [blot, x] : blots) {
      const float now = blot->Object().Position().x;
      if (std::abs(now - x) > 50) {
        arrivals.push_back(frame);
        EXPECT_GT(std::abs(now - player->Object().Position().x), 15);
      }
      x = now;
    }
  }
  ASSERT_EQ(arrivals.size(), 3u);
  constexpr int answered = 75;  // frames; in 1.5 seconds, a player can react to a blot
  EXPECT_GE(arrivals[1] - arrivals[0], answered);
  EXPECT_GE(arrivals[2] - arrivals[1], answered);
}

TEST_F(ReadableFights, CultistsVanishIntoNoWall) {
  auto& wall = app.world.scene.Create("gate");
  wall.Add<engine::BoxCollider>();
  auto land = [&](engine::Vector2 size) {
    wall.Get<engine::BoxCollider>()->SetSize(size);
    wall.SetPosition({150 + size.x / 2, size.y / 2});
    auto& cultist = Bring("cultist", {100, 20});
    cultist.Walk()->LookRight();
    EXPECT_TRUE(cultist.SkillCaster().TryCast(*cultist.Object().Find("Away")->Get<Skill>()));
    Run(0.5);
    const engine::Vector2 place = cultist.Object().Position();
    cultist.Object().Destroy();
    return place;
  };
  EXPECT_NEAR(land({10, 200}).x, 30, 5) << "a closed gate";
  const engine::Vector2 onTheStep = land({100, 48});
  EXPECT_NEAR(onTheStep.x, 170, 5);
  EXPECT_GT(onTheStep.y, 48);
}

TEST_F(ReadableFights, ANewLevelIsToldAboveTheExperienceThatBroughtIt) {
  constexpr float lettersHeight = 8;
  player->Levels().GiveExp(player->Levels().RequiredExp());
  int together = 0;
  for (int frame = 0; frame < 60; ++frame) {
    Run(0.02);
    for (auto* level : app.world.scene.FindAll<FloatingTextSimple>()) {
      for (auto* experience : app.world.scene.FindAll<FloatingSpriteText>()) {
        const float above = level->Object().Position().y - experience->Object().Position().y;
        EXPECT_GT(above, lettersHeight) << "after " << frame << " frames";
        ++together;
      }
    }
  }
  EXPECT_GT(together, 30);
}

}  // namespace
}  // namespace game
