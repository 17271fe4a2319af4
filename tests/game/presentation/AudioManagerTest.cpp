/*
 * Checks how sounds and music are played through the single AudioManager. The fixture creates the
 * manager from a template with three music sources, one source for loose clips and a named sound,
 * and the audio system writes to memory instead of a device. The music tests ask for a piece with
 * PlayMusic, let the world run for part of the fade of one second, and then add up the volumes of
 * the sources that play the clip.
 */
#include <filesystem>
#include <fstream>

#include "engine/content/Assets.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioMixer.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/AudioSystem.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/presentation/sound/Sound3D.h"
#include "tests/Templates.h"
#include "tests/TestWorld.h"

namespace game {
namespace {

using engine::AudioClip;
using engine::AudioSource;

// Every sample has the same value. It only has to differ from zero, so that a playing clip can be
// told from silence.
engine::AudioSamples Noise(double seconds) {
  engine::AudioSamples samples;
  samples.values.assign(static_cast<std::size_t>(seconds * samples.rate), 9000);
  return samples;
}

// Provides the audio clips that a test adds to "known". Any other name is logged as missing, like
// in the game.
struct Clips : engine::AssetSource {
  // The map doesn't own the clips. They are members of the fixture, or must otherwise live as long
  // as this source is used.
  std::map<std::string, AudioClip*> known;
  engine::Asset* Find(const std::string& key) override {
    auto found = known.find(key);
    return found == known.end() ? nullptr : found->second;
  }
  std::shared_ptr<engine::Resource> Acquire(engine::Asset&) override { return nullptr; }
};

struct AudioManagerTest : testing::Test {
  AudioManagerTest() {
    // The names must be known before the layout is created, because its child "Crit" refers to the
    // clip "crit" by name.
    clips->known = {{"crit", &crit}, {"block", &block}};
    assets.AddSource<AudioClip>(clips);
    layout.Create();
  }

  AudioManager& Manager() { return *AudioManager::Instance(); }
  // The name must be that of a child in the layout, because the result of Find is dereferenced at
  // once.
  AudioSource& Source(const char* name) {
    return *Manager().Object().Find(name)->Get<AudioSource>();
  }
  // Returns the volume at which this music is playing, or 0 if it isn't playing.
  float Volume(const AudioBase& music) {
    // The volumes are added up, so a piece that plays in two sources at once shows up as too loud.
    float volume = 0;
    for (const char* name : {"Music1", "Music2", "Music3"}) {
      AudioSource& source = Source(name);
      if (source.IsPlaying() && source.clip == music.audioReference) volume += source.volume;
    }
    return volume;
  }
  // The result only points to the clip, so the clip must outlive it.
  static AudioBase Music(AudioClip& clip, float volume = 1) {
    AudioBase music;
    music.audioReference = &clip;
    music.volume = volume;
    return music;
  }
  // Writes a sound file and returns a clip of it. The clip counts as loaded only when the test
  // calls Finish.
  static AudioClip Slow() {
    auto path = std::filesystem::path(BUILD_FOLDER) / "slow.wav";
    std::ofstream file(path, std::ios::binary);
    // Writes the lowest bytes of the value. On a little-endian machine they come out in the order
    // that a WAV file needs.
    auto write = [&file](std::uint32_t value, int bytes) {
      file.write(reinterpret_cast<const char*>(&value), bytes);
    };
    // Two seconds of sound: 44100 samples per second with 2 bytes each, 176400 bytes in all.
    constexpr std::uint32_t size = 44100 * 2 * 2;
    file << "RIFF";
    // This size leaves out the first 8 bytes of the file. The rest of the header has 36 bytes: 4
    // for "WAVE", 24 for the format chunk and 8 for the head of the data chunk.
    write(36 + size, 4);
    file << "WAVEfmt ";
    write(16, 4);
    write(1 | 1 << 16, 4);  // uncompressed samples, one channel
    write(44100, 4);
    // Bytes per second, which must match the rate and the sample size: 88200.
    write(44100 * 2, 4);
    // Two fields of 16 bits in one number: 2 bytes per sample in the lower half, 16 bits per
    // sample in the upper half.
    write(2 | 16 << 16, 4);
    file << "data";
    write(size, 4);
    file << std::string(size, 'x');
    return {path, false};
  }

  engine::TestWorld world;
  engine::AudioSystem& sound = world.Add<engine::AudioSystem>(engine::AudioSystem::Output::Memory);
  engine::Assets& assets = world.Add<engine::Assets>(std::vector<std::filesystem::path>{});
  std::shared_ptr<Clips> clips = std::make_shared<Clips>();
  AudioClip crit{Noise(0.2)};
  AudioClip block{Noise(0.2)};
  AudioClip field{Noise(20)};
  AudioClip town{Noise(20)};
  AudioClip cave{Noise(20)};
  engine::Template voice = engine::MakeTemplate(
      R"({"components": {"AudioSource": {}, "Sound3D": {"audioSource": "."}}})");
  engine::Template layout = engine::MakeTemplate(R"({
    "components": {"AudioManager": {"musicSources": ["Music1", "Music2", "Music3"], "soundSource": "Clips"}},
    "children": [
      {"name": "Crit", "components": {"AudioSource": {"clip": "crit", "volume": 0.5}}},
      {"name": "Clips", "components": {"AudioSource": {}}},
      {"name": "Music1", "components": {"AudioSource": {}}},
      {"name": "Music2", "components": {"AudioSource": {}}},
      {"name": "Music3", "components": {"AudioSource": {}}}]})");
};

TEST_F(AudioManagerTest, PlaysSoundsByTheirNames) {
  // A clip called "block" is known, but the manager has no child of that name, so nothing may be
  // heard.
  AudioManager::PlaySound("Block");
  world.Frames(2);
  EXPECT_TRUE(sound.Heard().empty());
  AudioManager::PlaySound("Crit");
  world.Frames(2);
  EXPECT_FALSE(sound.Heard().empty());
  // The clip lasts 0.2 seconds. It must be over, or the last check would still hear it instead of
  // the block.
  world.Run(0.3);
  AudioManager::Play(&block, 0.5f, 1.2f);
  EXPECT_EQ(Source("Clips").pitch, 1.2f);
  world.Frames(2);
  EXPECT_FALSE(sound.Heard().empty());
}

TEST_F(AudioManagerTest, ASecondManagerDestroysItself) {
  AudioManager* first = AudioManager::Instance();
  engine::SceneObject& second = layout.Create();
  EXPECT_TRUE(second.IsBeingDestroyed());
  // The first manager must outlive the clearing of the scene, and the end of the second one must
  // not reset the instance.
  world.scene.Clear();
  EXPECT_EQ(AudioManager::Instance(), first);
}

TEST_F(AudioManagerTest, MusicFadesFromPieceToPiece) {
  AudioBase first = Music(field, 0.8f);
  AudioBase second = Music(town);
  Manager().PlayMusic(first);
  world.Run(0.5);
  // Half of the fade is over, so the volume is half of the 0.8 that this music asks for.
  EXPECT_NEAR(Volume(first), 0.4f, 0.01f);
  world.Run(0.6);
  EXPECT_NEAR(Volume(first), 0.8f, 0.001f);
  world.clock.SetScale(0);  // pauses the game; music still fades in real time
  Manager().PlayMusic(second);
  world.Run(0.5);
  EXPECT_NEAR(Volume(first), 0.4f, 0.01f);
  EXPECT_NEAR(Volume(second), 0.5f, 0.01f);
  // The first piece of music is requested again while it is still fading out. It then fades in from
  // its current volume.
  Manager().PlayMusic(first);
  // No time has passed since the call, so this proves that the volume doesn't jump when the fade
  // turns round.
  EXPECT_NEAR(Volume(first), 0.4f, 0.01f);
  world.Run(1.1);
  EXPECT_NEAR(Volume(first), 0.8f, 0.001f);
  EXPECT_EQ(Volume(second), 0);

  AudioSource& own = Source("Crit");
  own.clip = &cave;
  // Music can also come from a source outside the manager's three. Its own volume of 0.5 is then
  // the goal of the fade.
  Manager().PlayMusic(own);
  world.Run(1.1);
  EXPECT_EQ(Volume(first), 0);
  EXPECT_EQ(own.volume, 0.5f);
  Manager().PlayMusic(first);
  world.Run(1.1);
  EXPECT_FALSE(own.IsPlaying());
  // After fading out and stopping, the source gets its volume back. Otherwise it would be silent
  // the next time it is played.
  EXPECT_EQ(own.volume, 0.5f);
}

// When the next piece of music begins, the two pieces before it may still be fading out. Both must
// go on fading.
TEST_F(AudioManagerTest, QuickChangesOfMusicStillFade) {
  AudioBase pieces[] = {Music(field), Music(town), Music(cave)};
  for (const AudioBase& piece : pieces) {
    Manager().PlayMusic(piece);
    world.Run(0.4);
  }
  // The first piece rises to 0.4 and has the next 0.4 seconds to fall back to 0. The second does
  // the same while the third rises.
  EXPECT_NEAR(Volume(pieces[0]), 0, 0.01f);
  EXPECT_NEAR(Volume(pieces[1]), 0, 0.01f);
  Manager().PlayMusic(pieces[0]);
  world.Run(1.1);
  Manager().PlayMusic(pieces[1]);
  world.Run(0.2);
  Manager().PlayMusic(pieces[2]);
  world.Run(0.2);
  // The first piece falls from 1 for 0.4 seconds, to 0.6. The second rises to 0.2 and falls back
  // to 0, while the third reaches 0.2.
  EXPECT_NEAR(Volume(pieces[0]), 0.6f, 0.01f);
  EXPECT_NEAR(Volume(pieces[1]), 0, 0.01f);
  EXPECT_NEAR(Volume(pieces[2]), 0.2f, 0.01f);
}

TEST_F(AudioManagerTest, OnlyTheLastMusicAskedForPlays) {
  AudioClip slow = Slow();
  AudioBase playing = Music(field);
  AudioBase late = Music(slow);
  AudioBase wanted = Music(town);
  Manager().PlayMusic(playing);
  Manager().PlayMusic(late);
  // Asking again for music that is still loading must not disturb the music that is playing.
  Manager().PlayMusic(late);
  world.Run(1);
  EXPECT_NEAR(Volume(playing), 1, 0.001f);  // the old music goes on until the new one is loaded
  Manager().PlayMusic(wanted);
  // The clip is loaded only after other music was asked for, so it must not start any more.
  slow.Memory()->Finish();
  world.Run(1.1);
  EXPECT_EQ(Volume(late), 0);
  EXPECT_NEAR(Volume(wanted), 1, 0.001f);
}

TEST_F(AudioManagerTest, MusicThatCantBeLoadedChangesNothing) {
  AudioClip missing{"/nowhere.ogg", true};
  AudioBase playing = Music(field);
  AudioBase broken = Music(missing);
  // This music has no clip at all, which must be ignored just like a file that doesn't exist.
  AudioBase none;
  Manager().PlayMusic(playing);
  Manager().PlayMusic(broken);
  Manager().PlayMusic(none);
  world.Run(1.1);
  EXPECT_NEAR(Volume(playing), 1, 0.001f);
}

TEST_F(AudioManagerTest, SoundsInTheWorldReturnToThePool) {
  auto& played = PoolerV3::GetObject(engine::TemplateOf<Sound3D>(engine::Ref(&voice)));
  played.Play(&crit, 0.7f, 2, {30, 40});
  EXPECT_EQ(played.Object().Position(), (engine::Vector2{30, 40}));
  // At double pitch the clip of 0.2 seconds lasts only 0.1. It still plays after 0.06 seconds and
  // is over after 0.16, when the object must be back in the pool.
  world.Run(0.06);
  EXPECT_FALSE(played.Released());
  world.Run(0.1);
  EXPECT_TRUE(played.Released());
}

}  // namespace
}  // namespace game
