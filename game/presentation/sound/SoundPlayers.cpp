/*
 * Turns clicks, lifecycle moments, timers and raised events into calls to AudioManager. The
 * components decide when to play, and inherit from ClipSettings or GroupSettings what to play.
 * Both settings offer PlayClip with and without a position, which makes the sound local or global.
 * The random choices here draw from one generator, and a SoundGroup remembers its last clip for
 * all players that share it. MusicCaller instead hands its music to the AudioManager instance.
 */
#include "game/presentation/sound/SoundPlayers.h"

#include "engine/canvas/Button.h"
#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Clock.h"
#include "game/foundation/collections/Lists.h"
#include "game/presentation/sound/AudioManager.h"

namespace game {

ENGINE_CLASS(SoundGroup);
ENGINE_CLASS(SoundPlayer);
ENGINE_CLASS(SoundPlayerButtonClick);
ENGINE_CLASS(SoundPlayerClick);
ENGINE_CLASS(SoundPlayerEngineMethod);
ENGINE_CLASS(SoundPlayerDistance);
ENGINE_CLASS(SoundPlayerDistanceOnEnable);
ENGINE_CLASS(SoundPlayerRandom);
ENGINE_CLASS(SoundPlayerDistanceRandom);
ENGINE_CLASS(SoundPlayerNowAndThen);
ENGINE_CLASS(SoundPlayerGeneric);
ENGINE_CLASS(MusicCaller);

namespace {

// A separate random generator: choosing clips and pitches must not change the random results of
// fights.
engine::Random& Dice() {
  static engine::Random dice(1);
  return dice;
}

float Draw(engine::Vector2 range) { return Dice().Range(range.x, range.y); }

template <class T>
void PlayBy(PlayType type, const T& settings, const engine::Component& player) {
  if (type == PlayType::Distance) {
    settings.PlayClip(player.Object().Position());
  } else {
    settings.PlayClip();
  }
}

template <class T>
engine::Description<T>& DescribeClip(engine::Description<T>& d) {
  return d.Field("sound", &ClipSettings::sound)
      .Field("volume", &ClipSettings::volume)
      .Field("pitchRange", &ClipSettings::pitchRange);
}

template <class T>
engine::Description<T>& DescribeGroup(engine::Description<T>& d) {
  // Both PlayClip functions of GroupSettings dereference soundGroup without a check, so it must be
  // set.
  return d.Needed("soundGroup", &GroupSettings::soundGroup).Field("volume", &GroupSettings::volume);
}

}  // namespace

// Steps forward from the last index by at least 1 and at most count - 1, so it can't land on the
// same clip again. With 4 clips and last = 2, the draw is 0, 1 or 2, and the new index is 3, 0 or
// 1.
engine::Ref<engine::AudioClip> SoundGroup::GetRandom() const {
  if (audioClips.empty()) throw std::invalid_argument("the group has no sounds");
  const int count = static_cast<int>(audioClips.size());
  // With a single clip, count - 1 would be 0 and leave Range nothing to choose from.
  const int others = std::max(1, count - 1);
  last = (last + 1 + Dice().Range(0, others)) % count;
  return audioClips[static_cast<std::size_t>(last)];
}

void SoundGroup::PlayRandom(float volume) { AudioManager::Play(GetRandom(), volume); }

void ClipSettings::PlayClip() const { AudioManager::Play(sound, volume, Draw(pitchRange)); }

void ClipSettings::PlayClip(engine::Vector2 position) const {
  AudioManager::Play(sound, volume, Draw(pitchRange), position);
}

void GroupSettings::PlayClip() const { soundGroup->PlayRandom(volume); }

void GroupSettings::PlayClip(engine::Vector2 position) const {
  // Calls GetRandom directly because PlayRandom takes no position. The group's last index still
  // advances, so global and positioned sounds share the rule against repeats.
  AudioManager::Play(soundGroup->GetRandom(), volume, position);
}

void SoundPlayerButtonClick::Awake() {
  RequireComponent<engine::Button>(*this).Clicked.Add(this, &SoundPlayerButtonClick::Play);
}

void SoundPlayerButtonClick::Play() {
  // The qualified name selects the base version; a plain Play() would call this function again
  // without end.
  if (sound) return SoundPlayer::Play();
  AudioManager::PlayButtonSound();
}

void SoundPlayerEngineMethod::PlayAt(EngineMethod moment) {
  if (engineMethod == moment) Play();
}

void SoundPlayerDistance::Play() { PlayClip(Object().Position()); }
void SoundPlayerDistanceRandom::Play() { PlayClip(Object().Position()); }
void SoundPlayerNowAndThen::Play() { PlayBy(playType, *this, *this); }
// The first wait may be shorter than pause.x: with {8, 20} it lies between 0 and 20 seconds. This
// spreads out the sounds of objects that are enabled together.
void SoundPlayerNowAndThen::OnEnable() { untilNext = Draw({0, pause.y}); }
void SoundPlayerNowAndThen::Update() {
  untilNext -= Time().Delta();
  if (untilNext > 0) return;
  // Drawn before Play, so that an empty group, for which GetRandom throws, doesn't throw again
  // until the next pause is over.
  untilNext = Draw(pause);
  Play();
}

void SoundPlayerGeneric::OnInvoke() { PlayBy(playType, *this, *this); }

void MusicCaller::CallInternal() {
  // PlayMusic isn't static, so the case without an AudioManager has to be handled here.
  if (auto* manager = AudioManager::Instance()) manager->PlayMusic(*audioBase);
}

void SoundGroup::Describe(engine::Description<SoundGroup>& d) {
  d.Field("audioClips", &SoundGroup::audioClips).Method("PlayRandom", &SoundGroup::PlayRandom);
}

void SoundPlayerBase::Describe(engine::Description<SoundPlayerBase>& d) {
  d.Method("Play", &SoundPlayerBase::Play);
}

void SoundPlayer::Describe(engine::Description<SoundPlayer>& d) {
  DescribeClip(d.Base<SoundPlayerBase>());
}

void SoundPlayerButtonClick::Describe(engine::Description<SoundPlayerButtonClick>& d) {
  d.Base<SoundPlayer>();
}

void SoundPlayerClick::Describe(engine::Description<SoundPlayerClick>& d) { d.Base<SoundPlayer>(); }

void SoundPlayerEngineMethod::Describe(engine::Description<SoundPlayerEngineMethod>& d) {
  d.Base<SoundPlayer>().Field("engineMethod", &SoundPlayerEngineMethod::engineMethod);
}

void SoundPlayerDistance::Describe(engine::Description<SoundPlayerDistance>& d) {
  DescribeClip(d.Base<SoundPlayerBase>());
}

void SoundPlayerDistanceOnEnable::Describe(engine::Description<SoundPlayerDistanceOnEnable>& d) {
  d.Base<SoundPlayerDistance>();
}

void SoundPlayerRandom::Describe(engine::Description<SoundPlayerRandom>& d) {
  DescribeGroup(d.Base<SoundPlayerBase>());
}

void SoundPlayerNowAndThen::Describe(engine::Description<SoundPlayerNowAndThen>& d) {
  DescribeGroup(d.Base<SoundPlayerBase>())
      .Field("playType", &SoundPlayerNowAndThen::playType)
      .Field("pause", &SoundPlayerNowAndThen::pause);
}

void SoundPlayerDistanceRandom::Describe(engine::Description<SoundPlayerDistanceRandom>& d) {
  DescribeGroup(d.Base<SoundPlayerBase>());
}

void SoundPlayerGeneric::Describe(engine::Description<SoundPlayerGeneric>& d) {
  // This class doesn't derive from SoundPlayerBase, so it has to register Play itself.
  DescribeClip(d.Base<EventSubscriber>())
      .Field("playType", &SoundPlayerGeneric::playType)
      .Method("Play", &SoundPlayerGeneric::Play);
}

void MusicCaller::Describe(engine::Description<MusicCaller>& d) {
  d.Base<Caller>().Needed("audioBase", &MusicCaller::audioBase);
}

}  // namespace game
