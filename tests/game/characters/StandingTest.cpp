// People stand still and strike. Whoever strikes them must then stand where they reach him.
#include <cstdlib>
#include <set>

#include "game/characters/actors/MobCharacter.h"
#include "game/characters/ai/EfficiencyChecker.h"
#include "game/characters/damage/HitData.h"
#include "game/characters/movement/Walk.h"
#include "game/characters/stats/StatName.h"
#include "game/skills/SkillCaster.h"
#include "tests/game/RealHero.h"

namespace game {
namespace {

class Standing : public RealHeroTest, public testing::WithParamInterface<const char*> {
 protected:
  Standing() : RealHeroTest(GetParam()) {
    player->Walk()->SetMoveInput(nullptr);
    player->Stats().AddModifier(StatName::Health, 1e6f, ModifierType::Flat);
  }

  struct Fight : engine::Tracked {
    int hits = 0;
    int unanswered = 0, worst = 0;  // blows between two hits
    bool strikes = false;           // the foe, from close by: no shot, spell or leap
    void Begins(Skill& skill) { strikes = skill.Object().Get<MeleeEfficiencyChecker>() != nullptr; }
    void Taken(const HitResult& hit) {
      if (hit.damage <= 0 || hit.lingering || !hit.FromCloseBy()) return;
      // Its clouds may hurt meanwhile.
      if (std::exchange(strikes, false)) worst = std::max(worst, ++unanswered);
    }
    void Given(const HitResult& hit) {
      if (hit.lingering) return;  // one that is evaded has reached him, too
      ++hits;
      unanswered = 0;
    }
  };

  MobCharacter& Bring(const std::string& kind, float distance) {
    auto& foe = *assets.Get<engine::Template>("characters/monsters/" + kind)
                     ->CreateAt({distance, 24})
                     .Get<MobCharacter>();
    foe.SetLvl(player->Lvl());
    // Its barrel would look for the place in which it blows up.
    if (auto* keg = foe.Object().Find("Throw")) keg->Get<Skill>()->Blocked = true;
    foe.Stats().AddModifier(StatName::Health, 1e6f, ModifierType::Flat);
    return foe;
  }
  // Tells the reaches apart that neighbours of one kind have.
  static int ReachOf(const MobCharacter& foe) {
    float sum = 0;
    for (auto* each : foe.Object().GetAllInChildren<EfficiencyChecker>(true)) {
      sum += each->Object().LocalScale().x;
    }
    return static_cast<int>(std::lround(sum * 1000));
  }
  // Holds his stroke, and turns to his foe.
  Fight StandAgainst(MobCharacter& foe) {
    constexpr int frames = 400;
    player->Object().SetPosition({0, 20});
    Run(0.1);
    foe.Stats().health.TakeDamage({1, DamageType::Magic, player});  // now it means him
    foe.Stats().health.Regenerate(1e6f);
    Fight fight;
    player->Stats().health.DamageTakenEvent.Add(&fight, &Fight::Taken);
    foe.Stats().health.DamageTakenEvent.Add(&fight, &Fight::Given);
    foe.SkillCaster().CastBeganEvent.Add(&fight, &Fight::Begins);
    Skill& stroke = *player->Object().Find("BaseStrike")->Get<Skill>();
    for (int i = 0; i < frames && fight.worst < 3; ++i) {
      const bool isRight = foe.Object().Position().x > player->Object().Position().x;
      isRight ? player->Walk()->LookRight() : player->Walk()->LookLeft();
      player->SkillCaster().TryCast(stroke);
      Run(0.02);
    }
    return fight;
  }
};
INSTANTIATE_TEST_SUITE_P(Class, Standing, testing::Values("warrior", "vagrant", "rogue"));

TEST_P(Standing, HeroesHitWhoeverStrikesThemFromCloseBy) {
  const auto folder = std::filesystem::path(SOURCE_FOLDER) / "content/characters/monsters";
  for (const auto& file : std::filesystem::directory_iterator(folder)) {
    const std::string kind = file.path().stem();
    std::set<int> reaches;
    while (true) {
      MobCharacter& foe = Bring(kind, 70);
      const int reach = ReachOf(foe);
      if (!reaches.insert(reach).second) {
        foe.Object().Destroy();
        Run(0.02);
        break;
      }
      const Fight fight = StandAgainst(foe);
      if (std::getenv("SHOW"))
        std::printf("%s %s %d: %d blows, %d hits, at %.0f %.0f\n", GetParam(), kind.c_str(), reach, fight.worst,
                  fight.hits, foe.Object().Position().x - player->Object().Position().x, foe.Object().Position().y);
      EXPECT_LT(fight.worst, 3) << kind << " strikes from where nobody reaches it; reach " << reach;
      foe.Object().Destroy();
      Run(0.02);
    }
  }
}

}  // namespace
}  // namespace game
