#pragma once

#include <condition_variable>
#include <deque>
#include <filesystem>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <thread>

#include "engine/content/Assets.h"

namespace engine {

class AudioClip;
class AudioMemory;

// Finds sounds and music by their path in the art folder, such as "sounds/steps/grass1" or
// "music/town". When an asset or a template refers to a sound, its samples are loaded by a thread
// in the background.
class AudioClips : public AssetSource {
 public:
  // Without loadsAhead, samples are loaded only when they are played.
  explicit AudioClips(std::filesystem::path artFolder, bool loadsAhead = true);
  ~AudioClips() override;

  Asset* Find(const std::string& key) override;
  std::shared_ptr<Resource> Acquire(Asset& asset) override;
  bool IsSmall() const override { return true; }

 private:
  // The background thread: loads the samples in "wanted" until it is stopped.
  void Load(const std::stop_token& stop);

  std::filesystem::path folder;
  const bool loadsAhead;
  std::map<std::string, std::unique_ptr<AudioClip>> clips;

  std::mutex mutex;
  std::condition_variable_any added;
  std::deque<std::weak_ptr<AudioMemory>> wanted;
  // Must be the last member, so that the thread ends before the members that it uses.
  std::jthread loader;
};

}  // namespace engine
