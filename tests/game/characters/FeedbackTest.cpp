/*
 * Raises the damage and regeneration events of a fighter and checks which floating texts and
 * sounds come of them. The fixture puts NotedText in place of the usual text, and gives the audio
 * manager one clip for critical hits and one for blocks. A test then drives the fighter's stats
 * and collects the outcome with TakeTexts and TakeSounds. Both release what they return, so a
 * check sees just what has appeared since the last one.
 */
#include "engine/content/Describe.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/AudioSystem.h"
#include "game/characters/CharacterFiles.h"
#include "game/core/Settings.h"
#include "game/presentation/PresentationFiles.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/presentation/sound/Sound3D.h"
#include "game/presentation/texts/FloatingText.h"
#include "tests/game/ArenaTest.h"

namespace game {
namespace {

// A FloatingText that only remembers its text and color, instead of showing them.
class NotedText : public FloatingText {
 public:
  std::string text;
  engine::Color color;
  static void Describe(engine::Description<NotedText>& d) { d.Base<FloatingText>(); }

 protected:
  void SetTextString(const std::string& newText) override { text = newText; }
  void SetTextColor(const engine::Color& newColor) override { color = newColor; }
};
ENGINE_CLASS(NotedText);

}  // namespace

class Feedback : public ArenaTest {
 protected:
  // Content has to be added before assets.Get can find it by name.
  Feedback() {
    AddContent("test/text", "{'components': {'NotedText': {}}}");
    AddContent("test/health", "{'name': 'health'}");
    AddContent("test/mana", "{'name': 'mana'}");
    AddContent("test/shown", R"({'$class': 'PresentationFiles',
        'FloatingSpriteTextTemplate': 'test/text'})");
    AddContent("test/files", R"({'$class': 'CharacterFiles',
        'HealthRegenEffects': ['test/health'], 'ManaRegenEffects': ['test/mana']})");
    assets.Get<PresentationFiles>("test/shown")->Initialize();
    assets.Get<CharacterFiles>("test/files")->Initialize();
    auto& manager = MakeTemplate(R"({'components': {'AudioManager': {'sound3DTemplate': 'voice'}},
        'children': [{'name': 'Crit', 'components': {'AudioSource': {}}},
                     {'name': 'Block', 'components': {'AudioSource': {}}}]})")
                        .Create();
    manager.Find("Crit")->Get<engine::AudioSource>()->clip = &crit;
    manager.Find("Block")->Get<engine::AudioSource>()->clip = &block;
  }

  // Returns the texts that have popped up since the last call, and removes them.
  std::string TakeTexts() {
    std::string texts;
    // Each text ends with a space, so a second popup would show up in the comparison. The color is
    // that of the last text found, and stays as it was when there is none.
    for (NotedText* each : world.scene.FindAll<NotedText>()) {
      texts += each->text + " ";
      color = each->color;
      each->Release();
    }
    return texts;
  }
  std::string TakeSounds() {
    std::string sounds;
    for (Sound3D* each : world.scene.FindAll<Sound3D>()) {
      // Both clips are built from empty samples, so their addresses tell them apart.
      auto clip = each->Object().Get<engine::AudioSource>()->clip;
      sounds += clip == &crit ? "Crit " : "Block ";
      each->Release();
    }
    return sounds;
  }

  engine::AudioSystem& sound = world.Add<engine::AudioSystem>(engine::AudioSystem::Output::Memory);
  engine::AudioClip crit{engine::AudioSamples{}};
  engine::AudioClip block{engine::AudioSamples{}};
  // Adds the voice template before the fighter is made. Member initializers run before the
  // constructor's body, so the template also exists when the audio manager there names it.
  Character& fighter = (AddContent("voice", R"({'components': {'AudioSource': {},
      'Sound3D': {'audioSource': '.'}}})"),
                        MakeFighter({0, 20}));
  engine::Color color;
};

TEST_F(Feedback, ShowsWhetherAHitWasBlockedOrCritical) {
  struct Case {
    bool crited;
    bool blocked;
    engine::Color color;
    const char* sounds;
    bool isIndirect = false;
  };
  // The first and last cases differ in isIndirect alone: the color is the same, but the indirect
  // hit is silent.
  for (const Case& each :
       {Case{true, true, {0.9f, 0.5f, 0}, "", true}, Case{false, false, {1, 0, 0}, ""},
        Case{true, false, {1, 0.9216f, 0.0157f}, "Crit "},
        Case{false, true, {0.5f, 0.5f, 0.5f}, "Block "},
        Case{true, true, {0.9f, 0.5f, 0}, "Crit Block "}}) {
    HitResult result;
    result.damage = 1234.5f;
    result.crited = each.crited;
    result.blocked = each.blocked;
    result.isIndirect = each.isIndirect;
    fighter.Stats().health.DamageTakenEvent(result);
    // 1234.5 is rounded up to 1235, and a no-break space separates the thousands.
    EXPECT_EQ(TakeTexts(), "-1\u00a0235 ");
    EXPECT_NEAR(color.g, each.color.g, 1e-4);
    EXPECT_NEAR(color.b, each.color.b, 1e-4);
    EXPECT_EQ(TakeSounds(), each.sounds);
  }
}

TEST_F(Feedback, ShowsRegainedHealthAndMana) {
  Stats& stats = fighter.Stats();
  stats.health.Regenerate(20, true, true);
  EXPECT_EQ(TakeTexts(), "") << "its health is full";
  stats.health.ChangeHealth(-50, nullptr);
  stats.mana.ChangeMana(-50);
  // The second argument asks for the text and the third for the effect object, as this call and
  // the last one show separately.
  stats.health.Regenerate(20, true, false);
  EXPECT_EQ(TakeTexts(), "+20 ");
  EXPECT_EQ(color, engine::Color(0, 1, 0));
  EXPECT_FALSE(fighter.Object().Find("health"));
  stats.mana.Regenerate(5.4f, true, true);
  EXPECT_EQ(TakeTexts(), "+5 ");
  EXPECT_EQ(color, engine::Color(0, 0.75f, 1));
  EXPECT_TRUE(fighter.Object().Find("mana"));
  stats.health.Regenerate(5, false, true);
  EXPECT_EQ(TakeTexts(), "");
  EXPECT_TRUE(fighter.Object().Find("health"));
}

}  // namespace game
