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

// Finds the game's sounds and music by their place below the art folder: "sounds/steps/grass1",
// "music/town". Sounds that an asset or a template refers to are loaded in the background.
class AudioClips : public AssetSource {
 public:
  // If it doesn't load ahead, samples come only when they are played.
  explicit AudioClips(std::filesystem::path artFolder, bool loadsAhead = true);
  ~AudioClips() override;

  Asset* Find(const std::string& key) override;
  std::shared_ptr<Resource> Acquire(Asset& asset) override;
  bool IsSmall() const override { return true; }

 private:
  void Load(const std::stop_token& stop);

  std::filesystem::path folder;
  const bool loadsAhead;
  std::map<std::string, std::unique_ptr<AudioClip>> clips;

  std::mutex mutex;
  std::condition_variable_any added;
  std::deque<std::weak_ptr<AudioMemory>> wanted;
  std::jthread loader;  // the last member: it ends before what it uses
};

}  // namespace engine
