/*
 * Plays generated sine tones through the audio system and measures the mix it produces: its
 * loudness, its balance between the ears and its frequency. Most tests let the system write to
 * memory and advance the game's clock by hand, so that the samples of a frame can be read back
 * right after it. Measuring itself advances the clock, which counts towards the length of a
 * playing sound. Other tests run with no output at all, with sound files written to a temporary
 * folder, or with a device that plays in real time.
 */
#include <sndfile.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioClips.h"
#include "engine/sound/AudioMixer.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/AudioSystem.h"
#include "tests/TestWorld.h"

namespace engine {
namespace {

// Makes a sine wave of 16-bit samples. A loudness of 1 reaches the largest value, 32767, and must
// not be exceeded.
AudioSamples Tone(double seconds, int frequency = 441, float loudness = 0.5f) {
  AudioSamples tone;
  for (int i = 0; i < static_cast<int>(seconds * tone.rate); ++i) {
    tone.values.push_back(static_cast<std::int16_t>(
        32767 * loudness * std::sin(2 * M_PI * frequency * i / tone.rate)));
  }
  return tone;
}

// The world must be declared before the sound system, which is created inside of it. The memory
// output is what makes sound.Heard() usable for measuring.
struct SoundTest : testing::Test {
  TestWorld world;
  AudioSystem& sound = world.Add<AudioSystem>(AudioSystem::Output::Memory);
  AudioClip beep{Tone(0.5)};

  AudioSource& Source(AudioClip& clip) {
    auto& source = world.Make<AudioSource>();
    source.clip = &clip;
    return source;
  }

  // The loudness of the sound for both ears. The samples of the left and the right ear alternate,
  // so a step of 2 gives the loudness for one ear: the left with first = 0, the right with first =
  // 1.
  float Loudness(int first = 0, int step = 1) {
    // Each call therefore uses up two frames of the sound, and comparing Left() with Right()
    // compares different moments.
    world.Frames(2);  // a change of volume takes one frame until it is complete
    double sum = 0;
    std::size_t count = 0;
    for (std::size_t i = static_cast<std::size_t>(first); i < sound.Heard().size();
         i += static_cast<std::size_t>(step), ++count) {
      sum += sound.Heard()[i] * sound.Heard()[i];
    }
    // This is the root mean square. A sine with peak 0.5 gives 0.5 / sqrt(2), about 0.35. With no
    // samples the result is 0 instead of a division by zero.
    return count ? static_cast<float>(std::sqrt(sum / static_cast<double>(count))) : 0;
  }
  float Left() { return Loudness(0, 2); }
  float Right() { return Loudness(1, 2); }

  // The frequency in hertz: how often per second the sound wave rises through zero.
  float Frequency() {
    world.Run(0.1);
    int rises = 0;
    std::size_t samples = 0;
    for (int frame = 0; frame < 5; ++frame) {
      world.Frames(1);
      auto heard = sound.Heard();
      samples += heard.size() / 2;
      // Looks at the left ear only, two values apart. A rise between the last sample of one frame
      // and the first of the next isn't counted, so the result is approximate.
      for (std::size_t i = 2; i < heard.size(); i += 2) rises += heard[i - 2] < 0 && heard[i] >= 0;
    }
    return static_cast<float>(rises) * AudioSystem::rate / static_cast<float>(samples);
  }
};

TEST_F(SoundTest, PlaysToItsEndByTheGamesClock) {
  AudioSource& source = Source(beep);
  EXPECT_FALSE(source.IsPlaying());
  EXPECT_EQ(Loudness(), 0);
  source.Play();
  EXPECT_TRUE(source.IsPlaying());
  EXPECT_GT(Loudness(), 0.1f);
  // The sound lasts 0.5 seconds. Two frames went by in Loudness(), so it is still playing after
  // another 0.4 seconds and over after 0.1 more.
  world.Run(0.4);
  EXPECT_TRUE(source.IsPlaying());
  world.Run(0.1);
  EXPECT_FALSE(source.IsPlaying());
  EXPECT_EQ(Loudness(), 0);

  // Double pitch turns 441 Hz into 882 Hz and halves the length to 0.25 seconds.
  source.pitch = 2;
  source.Play();
  EXPECT_NEAR(Frequency(), 882, 60);
  world.Run(0.08);
  EXPECT_FALSE(source.IsPlaying());

  source.loop = true;
  source.Play();
  world.Run(3);
  EXPECT_GT(Loudness(), 0.1f);
  // Switching the loop off while the sound plays lets the current pass finish, and then the source
  // stops.
  source.loop = false;
  world.Run(3);
  EXPECT_FALSE(source.IsPlaying());
}

// Without an output nobody consumes samples, so the end must follow from the clock alone: still
// playing at 0.4 seconds, over at 0.55. After looping, 0.6 seconds are enough for any rest of a
// pass.
TEST(SoundNowhere, SourcesEndByTheGamesClock) {
  TestWorld world;
  world.Add<AudioSystem>(AudioSystem::Output::Nowhere);
  AudioClip beep{Tone(0.5)};
  auto& source = world.Make<AudioSource>();
  source.clip = &beep;
  source.Play();
  world.Run(0.4);
  EXPECT_TRUE(source.IsPlaying());
  world.Run(0.15);
  EXPECT_FALSE(source.IsPlaying());
  source.loop = true;
  source.Play();
  world.Run(3);
  EXPECT_TRUE(source.IsPlaying());
  source.loop = false;
  world.Run(0.6);
  EXPECT_FALSE(source.IsPlaying());
}

TEST_F(SoundTest, ManySoundsAtOnceAreNotClipped) {
  // All 20 tones begin together and add up to a peak of 20 * 0.5 = 10, far above the limit of 1.
  for (int i = 0; i < 20; ++i) Source(beep).Play();
  for (int frame = 0; frame < 10; ++frame) {
    world.Frames(1);
    // The minimum and maximum of an empty range are undefined, so the test has to stop here if
    // nothing was heard.
    ASSERT_FALSE(sound.Heard().empty());
    EXPECT_LE(std::ranges::max(sound.Heard()), 1);
    EXPECT_GE(std::ranges::min(sound.Heard()), -1);
  }
  // The mix must be made quieter instead of being cut off at the maximum. Then it is still a pure
  // tone, and as loud as a tone can be.
  EXPECT_NEAR(Loudness(), std::sqrt(0.5f), 0.05f);
}

TEST_F(SoundTest, VolumesMultiply) {
  AudioMixer mixer;
  AudioGroup group;
  group.mixer = &mixer;
  group.volume = "SoundVolume";
  AudioSource& source = Source(beep);
  source.loop = true;
  source.output = &group;
  source.Play();
  float full = Loudness();
  ASSERT_GT(full, 0);

  // The group listens to "SoundVolume", so silencing another parameter must change nothing.
  mixer.SetVolume("MusicVolume", -HUGE_VALF);
  EXPECT_NEAR(Loudness(), full, 0.01f);
  // The mixer takes decibels: 20 * log10(0.5) is about -6, which halves the amplitude. Minus
  // infinity is complete silence, but the source goes on playing.
  mixer.SetVolume("SoundVolume", 20 * std::log10(0.5f));
  EXPECT_NEAR(Loudness(), full / 2, 0.01f);
  source.volume = 0.5f;
  EXPECT_NEAR(Loudness(), full / 4, 0.01f);
  mixer.SetVolume("SoundVolume", -HUGE_VALF);
  EXPECT_EQ(Loudness(), 0);
  EXPECT_TRUE(source.IsPlaying());
}

TEST_F(SoundTest, OneShotsSoundOverOneAnother) {
  AudioSource& source = Source(beep);
  source.PlayOneShot();
  float one = Loudness();
  source.Stop();
  // Both shots start at the same moment, so their waves line up and add to 1 + 0.5 = 1.5 times the
  // loudness of one.
  source.PlayOneShot();
  source.PlayOneShot(&beep, 0.5f);
  EXPECT_NEAR(Loudness(), one * 1.5f, 0.02f);
  source.Stop();
  EXPECT_FALSE(source.IsPlaying());

  // Playing a sound that is already playing begins it anew. It doesn't add a second sound.
  source.Play();
  source.Play();
  EXPECT_NEAR(Loudness(), one, 0.02f);
}

TEST_F(SoundTest, PausedSoundsCountAsPlaying) {
  AudioSource& source = Source(beep);
  source.Play();
  world.Run(0.1);
  sound.PauseAll();
  // Five seconds are ten times the length of the sound, so it is still playing only if its
  // position stands still during the pause.
  world.Run(5);
  EXPECT_TRUE(source.IsPlaying());
  EXPECT_EQ(Loudness(), 0);
  sound.ResumeAll();
  EXPECT_GT(Loudness(), 0.1f);
  world.Run(0.5);
  EXPECT_FALSE(source.IsPlaying());
}

TEST_F(SoundTest, DistanceAndSideAreHeard) {
  AudioSource& source = Source(beep);
  source.loop = source.positional = true;
  source.Object().SetPosition({10000, 0});
  source.Play();
  EXPECT_GT(Loudness(), 0.1f) << "without a listener, distance has no effect";

  // The new listener is at the origin, 10000 units from the source, which is too far to hear
  // anything.
  auto& ear = world.Make<AudioListener>();
  EXPECT_EQ(Loudness(), 0);
  ear.Object().SetPosition({10000, 0});
  float near = Loudness();
  EXPECT_GT(near, 0.1f);
  source.Object().SetPosition({10100, 0});
  EXPECT_GT(Right(), Left() * 1.2f);
  source.Object().SetPosition({9900, 0});
  EXPECT_GT(Left(), Right() * 1.2f);
  // The source is now straight above the listener, and at 270 units it must be half as loud as at
  // the listener's own position.
  source.Object().SetPosition({10000, 270});
  EXPECT_NEAR(Loudness(), near / 2, 0.02f);
}

TEST_F(SoundTest, SilencedWithItsObject) {
  AudioSource& source = Source(beep);
  source.loop = true;
  source.Play();
  source.Object().SetActive(false);
  EXPECT_EQ(Loudness(), 0);
  // Starting a sound on an inactive object has no effect, so nothing is left waiting for the
  // object to become active again.
  source.Play();
  source.PlayOneShot();
  EXPECT_FALSE(source.IsPlaying());
  source.Object().SetActive(true);
  source.Play();
  source.Object().Destroy();
  EXPECT_EQ(Loudness(), 0);
}

// The music and 31 long sounds fill all 32 places. A new sound is refused if it is quieter than
// the others, and otherwise replaces the quietest, or the oldest among equally loud ones. The
// looping music stays although it is both the quietest and the oldest.
TEST_F(SoundTest, QuietAndOldSoundsGiveWay) {
  AudioSource& music = Source(beep);
  music.loop = true;
  music.volume = 0.01f;
  music.Play();
  // Five seconds are long enough that no sound ends by itself during the test and frees a place.
  AudioClip longBeep{Tone(5)};
  std::vector<AudioSource*> sources;
  for (int i = 0; i < 31; ++i) {
    sources.push_back(&Source(longBeep));
    sources.back()->volume = i == 7 ? 0.2f : 0.4f;
    sources.back()->Play();
  }
  AudioSource& quiet = Source(longBeep);
  quiet.volume = 0.1f;
  quiet.Play();
  EXPECT_FALSE(quiet.IsPlaying());
  quiet.volume = 0.4f;
  quiet.Play();
  EXPECT_TRUE(quiet.IsPlaying());
  EXPECT_FALSE(sources[7]->IsPlaying()) << "the quietest";
  sources[7]->volume = 0.4f;
  sources[7]->Play();
  EXPECT_FALSE(sources[0]->IsPlaying()) << "the oldest";
  EXPECT_TRUE(music.IsPlaying());
}

TEST_F(SoundTest, FilesAreFoundByKeyAndMusicIsStreamed) {
  namespace fs = std::filesystem;
  fs::path folder = fs::path(testing::TempDir()) / "quillmor_sound_test";
  fs::create_directories(folder / "music");
  fs::create_directories(folder / "sounds/ui");
  auto write = [&](const char* name, double seconds) {
    SF_INFO info{};
    info.samplerate = 44100;
    info.channels = 1;
    info.format = SF_FORMAT_OGG | SF_FORMAT_VORBIS;
    SNDFILE* file = sf_open((folder / name).c_str(), SFM_WRITE, &info);
    AudioSamples tone = Tone(seconds);
    sf_write_short(file, tone.values.data(), static_cast<sf_count_t>(tone.values.size()));
    sf_close(file);
  };
  write("music/town.ogg", 3.05);
  write("sounds/ui/button.ogg", 0.3);
  // The temporary stream is closed at the end of this statement, so the text is in the file before
  // anyone opens it.
  std::ofstream(folder / "sounds/broken.ogg") << "no sound";

  AudioClips clips(folder);
  EXPECT_EQ(clips.Find("sounds/none"), nullptr);
  auto* button = static_cast<AudioClip*>(clips.Find("sounds/ui/button"));
  ASSERT_TRUE(button);
  // Asking for the same key again must give the same clip, not a second copy.
  EXPECT_EQ(clips.Find("sounds/ui/button"), button);
  auto needed = clips.Acquire(*button);
  // Finish makes sure that loading is over, so the samples can be counted: 0.3 * 44100 = 13230.
  needed->Finish();
  EXPECT_TRUE(needed->IsReady());
  EXPECT_NEAR(static_cast<double>(button->Memory()->Samples().values.size()), 0.3 * 44100, 100);

  auto* town = static_cast<AudioClip*>(clips.Find("music/town"));
  ASSERT_TRUE(town && town->IsStreamed());
  AudioSource& source = Source(*town);
  source.loop = true;
  source.Play();
  // The music must have no gap, neither where the loop begins again nor after a long frame.
  for (int i = 0; i < 200; ++i) ASSERT_GT(Loudness(), 0.2f) << i;
  world.Frame(1.5);
  EXPECT_GT(Loudness(), 0.2f);
  source.loop = false;
  world.Run(8);
  EXPECT_FALSE(source.IsPlaying());

  // A short sound isn't played if the listener is so far away that the sound would end before the
  // listener could come near. Not even its file is opened.
  world.Make<AudioListener>();
  source.positional = true;
  // The distances are multiples of farDistance. The second case starts while the first still
  // plays, so Play must end the old sound even when it refuses the new one. A loop never ends by
  // itself and is played at any distance.
  for (const auto& [distance, loops, plays] :
       {std::tuple{1.9f, false, true}, {2.1f, false, false}, {2.1f, true, true}}) {
    source.Object().SetPosition({distance * source.farDistance, 0});
    source.loop = loops;
    source.Play();
    EXPECT_EQ(source.IsPlaying(), plays) << distance << loops;
  }

  // The key is found although the content is no sound. The failure shows when the clip is played,
  // and then leaves the source stopped.
  AudioSource& broken = Source(*static_cast<AudioClip*>(clips.Find("sounds/broken")));
  broken.Play();
  EXPECT_FALSE(broken.IsPlaying());
  fs::remove_all(folder);
}

}  // namespace

// SDL's dummy driver needs no sound card, and plays in real time.
TEST(SoundOnADevice, PlaysPausesAndEnds) {
  // SDL reads this variable when its audio starts, so it must be set before the audio system is
  // created.
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  TestWorld world;
  auto& sound = world.Add<AudioSystem>();
  AudioClip beep{Tone(0.1)};
  auto& source = world.Make<AudioSource>();
  source.clip = &beep;
  // Advances the game's clock and real time together by about 10 milliseconds, since the device
  // plays in real time. It returns as soon as the sound ends, so the number of frames is an upper
  // limit.
  auto wait = [&](int frames) {
    for (int i = 0; i < frames && source.IsPlaying(); ++i) {
      world.Frame(0.01);
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
  };
  source.Play();
  sound.PauseAll();
  // Twenty rounds are 0.2 seconds, twice the length of the sound, so it would have ended if the
  // pause didn't hold it.
  wait(20);
  EXPECT_TRUE(source.IsPlaying());
  sound.ResumeAll();
  wait(500);
  EXPECT_FALSE(source.IsPlaying());
}

}  // namespace engine
