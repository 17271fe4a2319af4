/*
 * Makes one clip for each key that has a file, and loads samples ahead. Find reads no samples;
 * Acquire hands out a clip's memory at once and, if it isn't ready, queues it under the mutex for
 * Load, which fills it on a thread of its own.
 */
#include "engine/sound/AudioClips.h"

#include "engine/sound/AudioClip.h"

namespace engine {

namespace fs = std::filesystem;

AudioClips::AudioClips(fs::path artFolder, bool ahead)
    : folder(std::move(artFolder)),
      loadsAhead(ahead),
      loader([this](const std::stop_token& stop) { Load(stop); }) {}
AudioClips::~AudioClips() = default;

Asset* AudioClips::Find(const std::string& key) {
  if (auto known = clips.find(key); known != clips.end()) return known->second.get();
  fs::path path = folder / (key + ".ogg");
  if (!fs::is_regular_file(path)) return nullptr;
  bool isLong = key.starts_with("music/") || key.starts_with("sounds/ambient/");
  auto clip = std::make_unique<AudioClip>(path, isLong);
  clip->key = key;
  return (clips[key] = std::move(clip)).get();
}

std::shared_ptr<Resource> AudioClips::Acquire(Asset& asset) {
  auto& clip = static_cast<AudioClip&>(asset);
  if (clip.IsStreamed()) return nullptr;
  std::shared_ptr<AudioMemory> memory = clip.Memory();
  if (loadsAhead && !memory->IsReady()) {
    std::lock_guard lock(mutex);
    wanted.push_back(memory);
    added.notify_one();
  }
  return memory;
}

void AudioClips::Load(const std::stop_token& stop) {
  std::unique_lock lock(mutex);
  while (added.wait(lock, stop, [this] { return !wanted.empty(); })) {
    // Null if everyone has let go of the sound since it was queued; then nothing is loaded.
    std::shared_ptr<AudioMemory> next = wanted.front().lock();
    wanted.pop_front();
    // Acquire must not wait for the mutex while a file is read.
    lock.unlock();
    if (next) next->Finish();
    next.reset();
    lock.lock();
  }
}

}  // namespace engine
