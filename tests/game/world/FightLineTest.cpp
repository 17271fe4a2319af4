// Tests the line of text that shows how many enemies are left in a fight.
#include "engine/canvas/Label.h"
#include "game/characters/actors/Damageable.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/effects/status/Effectable.h"
#include "game/world/locations/Location.h"
#include "game/world/locations/LocationManager.h"
#include "tests/game/RealGame.h"

namespace game {
namespace {

struct FightLine : RealGameTest {
  engine::SceneObject& At(const std::string& path) {
    return *LocationManager::Instance()->CurrentLocation()->Object().Find(path);
  }
  std::string Line(const std::string& fight) {
    const engine::SceneObject& board = At(fight + "/Line/Board");
    return board.IsActive() ? board.Find("Text")->Get<engine::Label>()->Text() : "";
  }
  std::vector<MobCharacter*> Foes() {
    auto foes = app.world.scene.FindAll<MobCharacter>();
    std::erase_if(foes, [](const MobCharacter* each) { return each->Dead(); });
    return foes;
  }
};

TEST_F(FightLine, ShowsHowManyEnemiesAreLeftAndBringsThemBack) {
  Travel("ring");
  EXPECT_EQ(Line("Court"), "");
  GoTo(At("Court").Position() + engine::Vector2{0, 20});
  Run(3);
  EXPECT_EQ(Line("Court"), "Round 1 of 10  ·  2 left");
  auto foes = Foes();
  ASSERT_EQ(foes.size(), 2u);
  foes[0]->Object().Get<Damageable>()->AbsoluteKill();
  Run(0.1);
  EXPECT_EQ(Line("Court"), "Round 1 of 10  ·  1 left");
  // Move the last monster to where the player can't see it and from where it can't return. After
  // some seconds, the game must bring it back to the hero.
  const auto away = [&] {
    return std::abs(foes[1]->Object().Position().x - player->Object().Position().x);
  };
  foes[1]->Effectable().TryApplyEffect(MakeEffect(EffectKind::Stun, 30));
  foes[1]->Object().SetPosition(At("Court").Position() + engine::Vector2{-330, 20});
  Run(2);
  EXPECT_GT(away(), 160);
  Run(5);
  EXPECT_LT(away(), 160);
  foes[1]->Object().Get<Damageable>()->AbsoluteKill();
  Run(0.1);
  EXPECT_EQ(Line("Court"), "Round 2 of 10");
}

}  // namespace
}  // namespace game
