#pragma once

#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"

namespace engine {
class Sprite;
}

namespace game {

class AudioBase;

// One picture of a story, and what is told over it.
struct Content {
  engine::Ref<engine::Sprite> sprite;
  std::string localizationKey;

  std::string Text() const;

  static void Describe(engine::Description<Content>& d);
};

// A story in pictures; at least one.
class CutsceneAsset : public engine::Asset {
 public:
  const std::vector<Content>& Contents() const { return contents; }
  // Its own; none: what plays goes on.
  engine::Ref<AudioBase> Music() const { return music; }

  static void Describe(engine::Description<CutsceneAsset>& d);

 private:
  std::vector<Content> contents;
  engine::Ref<AudioBase> music;
};

// How far a story has been told.
class Cutscene {
 public:
  explicit Cutscene(const CutsceneAsset& asset) : contents(asset.Contents()) {}

  const Content& CurrentContent() const { return contents.at(currentPosition); }
  // Null when this is the last.
  const Content* NextContent() const {
    return currentPosition + 1 < contents.size() ? &contents[currentPosition + 1] : nullptr;
  }
  // False, and nothing changes, when there is no such picture.
  bool ChangeIndex(std::size_t position);
  bool IncreaseIndex() { return ChangeIndex(currentPosition + 1); }

 private:
  std::size_t currentPosition = 0;
  std::vector<Content> contents;
};

}  // namespace game
