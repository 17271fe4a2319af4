/*
 * Checks the components that react to moments in an object's life, mostly by playing sounds.
 * Callers must fire at the right moment and sound players on the right event, and footsteps must
 * match the tile under the character. Audio goes to memory instead of a device, so the tests can
 * ask the AudioSystem what was heard, or look at the AudioSource that should be playing. The sound
 * tests build on the fight and arena fixtures, which supply the world and the characters.
 */
#include "engine/content/Assets.h"
#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/physics/Body.h"
#include "engine/physics/GroundCollider.h"
#include "engine/physics/Physics.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/AudioSystem.h"
#include "game/characters/looks/CharacterSounds.h"
#include "game/presentation/hooks/Caller.h"
#include "game/presentation/hooks/Callers.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/presentation/sound/Sound3D.h"
#include "game/presentation/sound/SoundPlayers.h"
#include "game/world/scenery/SoundTiles.h"
#include "tests/Templates.h"
#include "tests/game/ArenaTest.h"

namespace game {
namespace {

// Counts its calls, so that a test can tell a missing call from a repeated one.
struct Bell : Caller {
  int rings = 0;
  void CallInternal() override { ++rings; }
};

TEST(Callers, CallAtTheirMoment) {
  engine::TestWorld world;
  struct {
    CallType type;
    int atOnce, later;
  } cases[] = {{CallType::OnWake, 1, 1}, {CallType::OnFirstFrame, 0, 1}, {CallType::Manual, 0, 0}};
  for (auto [type, atOnce, later] : cases) {
    auto& bell =
        world.scene.Create("bell").Add<Bell>([type = type](Bell& b) { b.callType = type; });
    EXPECT_EQ(bell.rings, atOnce);
    world.Frames(3);
    EXPECT_EQ(bell.rings, later);
    // A call by hand works for each type and adds exactly one ring, even after the automatic one.
    bell.Call();
    EXPECT_EQ(bell.rings, later + 1);
  }

  // If the object is deactivated and activated again during the delay, the delay begins anew.
  Bell& bell = world.scene.Create("bell").Add<Bell>([](Bell& b) { b.callType = CallType::Manual; });
  engine::SceneObject& object = world.scene.Create("delayed");
  object.Add<CallOnEnableWithDelay>([&](CallOnEnableWithDelay& call) {
    call.delay = 0.1f;
    call.engineEvent.Add(&bell, &Bell::Call);
  });
  object.SetActive(true);
  // The object is active for 0.06 + 0.06 = 0.12 seconds in all, which is longer than the delay of
  // 0.1. The bell is still silent because neither stretch alone is long enough.
  world.Run(0.06);
  object.SetActive(false);
  object.SetActive(true);
  world.Run(0.06);
  EXPECT_EQ(bell.rings, 0);
  // Runs for much longer than the delay, to show that the bell rings once and not repeatedly.
  world.Run(0.3);
  EXPECT_EQ(bell.rings, 1);
}

// Base class for tests that play sounds through an AudioManager.
struct SoundsTest : FightTest {
  SoundsTest() {
    engine::AudioSamples samples;
    samples.values.assign(4410, 9000);
    clip = std::make_unique<engine::AudioClip>(samples);
    // Members are initialized before the body of the constructor runs, so the audio system already
    // exists when the manager is created.
    manager.Create();
  }
  bool IsHeard() {
    // The sound is looked for right after two frames. The 0.3 seconds that follow let it fade out,
    // so that it is not counted again for the next moment.
    world.Frames(2);
    bool heard = !sound.Heard().empty();
    world.Run(0.3);
    return heard;
  }

  engine::AudioSystem& sound = world.Add<engine::AudioSystem>(engine::AudioSystem::Output::Memory);
  engine::Physics& physics = world.Add<engine::Physics>();
  engine::Assets& assets = world.Add<engine::Assets>(std::vector<std::filesystem::path>{});
  std::unique_ptr<engine::AudioClip> clip;
  engine::Template manager = engine::MakeTemplate(
      R"({"components": {"AudioManager": {"soundSource": "."}, "AudioSource": {}}})");
};

TEST_F(SoundsTest, PlayAtTheirMomentInAnObjectsLife) {
  struct {
    EngineMethod method;
    // One digit for each of these moments: the object is created, has its first frame, is
    // deactivated, activated and destroyed. 1 means that a sound is heard.
    std::string heard;
  } cases[] = {{EngineMethod::OnWake, "10000"},       {EngineMethod::OnEnabled, "10010"},
               {EngineMethod::OnFirstFrame, "10000"}, {EngineMethod::OnEveryFrame, "00000"},
               {EngineMethod::OnDisabled, "00101"},   {EngineMethod::OnDestroyed, "00001"}};
  for (const auto& [method, expected] : cases) {
    std::string heard;
    auto listen = [&] { heard += IsHeard() ? '1' : '0'; };
    // The object has no AudioSource, and the last moment comes after its destruction, so the sound
    // has to come from a source outside of it.
    engine::SceneObject& object = world.scene.Create("sounding");
    object.Add<SoundPlayerEngineMethod>([&, method = method](SoundPlayerEngineMethod& player) {
      player.engineMethod = method;
      player.sound = clip.get();
    });
    listen();
    listen();
    object.SetActive(false);
    listen();
    object.SetActive(true);
    listen();
    // The object is active again when it is destroyed. That is why OnDisabled is heard here a
    // second time, which gives "00101".
    object.Destroy();
    listen();
    EXPECT_EQ(heard, expected) << engine::NameOf(method);
  }
}

// Sounds that play from time to time must not draw from the shared random generator. Otherwise the
// singing of birds would change how a fight goes.
TEST_F(SoundsTest, NowAndThenLeaveTheLuckOfFightsAlone) {
  SoundGroup birds;
  birds.audioClips = {clip.get()};
  engine::SeedSharedRandom(1);
  const float next = engine::SharedRandom().Value();
  // The same seed again makes the generator repeat itself. If the birds drew even one number from
  // it, the value at the end would differ from next.
  engine::SeedSharedRandom(1);
  world.scene.Create("birds").Add<SoundPlayerNowAndThen>([&](SoundPlayerNowAndThen& player) {
    player.soundGroup = &birds;
    // Without a pause, the sound comes within the frames that IsHeard waits for.
    player.pause = {0, 0};
  });
  // Comes before the comparison, because an unchanged generator proves nothing if no sound was
  // played.
  EXPECT_TRUE(IsHeard());
  EXPECT_EQ(engine::SharedRandom().Value(), next);
}

TEST_F(SoundsTest, SeveralHitsPlayOneSound) {
  engine::Template fighter = engine::MakeTemplate(R"({
    "components": {"Character": {}, "AudioSource": {}, "PlaySoundOnDamageTaken": {"sounds": ["."]},
                   "PlaySoundOnDeath": {"sound": "."}}})");
  engine::SceneObject& object = fighter.Create();
  auto& source = *object.Get<engine::AudioSource>();
  source.clip = clip.get();
  Health& health = object.Get<Character>()->Stats().health;
  health.SetBaseValue(100);
  health.Resurrect();
  world.Run(1);
  health.DealAbsoluteDamage(1);
  EXPECT_TRUE(source.IsPlaying());
  // Without this, the source would still be playing the first sound and the next check could not
  // show whether the second hit started another.
  source.Stop();
  health.DealAbsoluteDamage(1);
  EXPECT_FALSE(source.IsPlaying());
  // Damage and death use the same source. The two hits took only 2 of 100 health, so the death
  // sound is first due here, and it must play although a hit sound has just been held back.
  health.AbsoluteKill();
  EXPECT_TRUE(source.IsPlaying());
}

}  // namespace

// The sound must play when the dead body reaches the ground. Flying characters fall down, too.
TEST_F(ArenaTest, ADeadCharacterMakesASoundWhenItLands) {
  world.Add<engine::AudioSystem>(engine::AudioSystem::Output::Memory);
  engine::AudioSamples samples;
  // Ten times as many samples as in the other tests. The landing happens at some point during the
  // 0.8 seconds before the last check, and the sound must not be over by then.
  samples.values.assign(44100, 9000);
  engine::AudioClip thud(samples);
  MakeGround({0, -10}, {400, 20});
  for (bool walks : {true, false}) {
    Character& faller = MakeFighter(
        {0, 80}, Side::Ruvira,
        "{'components': {'AudioSource': {}, 'PlaySoundOnDeathGrounded': {'sound': '.'}}}");
    faller.Object().Get<engine::Body>()->walks = walks;
    auto& source = *faller.Object().GetInChildren<engine::AudioSource>();
    source.clip = &thud;
    faller.Stats().health.AbsoluteKill();
    // After 0.1 seconds the body is still falling, so death alone must not start the sound.
    world.Run(0.1);
    EXPECT_FALSE(source.IsPlaying()) << walks;
    world.Run(0.8);
    EXPECT_TRUE(source.IsPlaying()) << walks;
    faller.Object().Destroy();
  }
}

// At the first position, two tilemaps cover each other. The tile of the first one has no sound, so
// the sound of the second is heard.
TEST_F(ArenaTest, StepsSoundLikeTheGround) {
  world.Add<engine::RenderSystem>();
  world.Add<engine::AudioSystem>(engine::AudioSystem::Output::Memory);
  // The voice is added to the content before the manager is created, since the manager refers to
  // it by its key.
  AddContent("voice", "{'components': {'AudioSource': {}, 'Sound3D': {'audioSource': '.'}}}");
  MakeTemplate("{'components': {'AudioManager': {'sound3DTemplate': 'voice'}}}").Create();
  engine::AudioSamples samples;
  samples.values.assign(4410, 9000);
  engine::AudioClip grass(samples);
  engine::AudioClip wood(samples);
  SoundGroup lawn;
  lawn.audioClips = {&grass};
  SoundGroup boards;
  boards.audioClips = {&wood};
  GroundTile mute;
  GroundTile sounding;
  GroundTile planks;
  sounding.walkSounds = &lawn;
  planks.walkSounds = &boards;
  auto lay = [this](std::vector<std::pair<engine::Cell, engine::Tile*>> tiles) {
    engine::SceneObject& ground = world.scene.Create("ground");
    auto& map = ground.Add<engine::Tilemap>();
    for (auto [cell, tile] : tiles) map.SetTile(cell, tile);
    ground.Add<engine::GroundCollider>();
  };
  lay({{{0, -1}, &mute}, {{1, -1}, &sounding}, {{2, -1}, &planks}, {{3, -1}, &mute}});
  lay({{{0, -1}, &planks}});

  struct {
    float x;
    // The positions are the middles of tiles that are 16 units wide: 8 lies in cell 0, 24 in cell
    // 1, 40 in cell 2 and 56 in cell 3. In cell 3 the only tile is mute, so no sound object may
    // appear.
    engine::AudioClip* heard;
  } cases[] = {{8, &wood}, {24, &grass}, {40, &wood}, {56, nullptr}};
  for (const auto& [x, heard] : cases) {
    Character& walker = MakeFighter({x, 20.2f});
    world.Frames(1);
    auto& steps = walker.Object().Add<PlaySoundOnWalk>(
        [&](PlaySoundOnWalk& made) { made.collider = walker.Object().Get<engine::Collider>(); });
    steps.TryPlaySound();
    auto* voice = world.scene.FindFirst<Sound3D>();
    ASSERT_EQ(voice != nullptr, heard != nullptr) << x;
    if (voice) {
      EXPECT_TRUE(voice->Object().Get<engine::AudioSource>()->clip == heard) << x;
      EXPECT_NEAR(voice->Object().Position().x, x, 1);
      // Each voice is removed, so that FindFirst cannot return it for the next walker.
      voice->Object().Destroy();
    }
    walker.Object().Destroy();
    world.Frames(1);
  }
}

}  // namespace game
