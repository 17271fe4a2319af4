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

// One picture of a story, and the text that is shown with it.
struct Content {
  engine::Ref<engine::Sprite> sprite;
  std::string localizationKey;

  std::string Text() const;

  static void Describe(engine::Description<Content>& d);
};

// A story that is told in pictures. It has at least one picture.
class CutsceneAsset : public engine::Asset {
 public:
  const std::vector<Content>& Contents() const { return contents; }
  // The music of this story. Null: the current music continues.
  engine::Ref<AudioBase> Music() const { return music; }

  static void Describe(engine::Description<CutsceneAsset>& d);

 private:
  std::vector<Content> contents;
  engine::Ref<AudioBase> music;
};

// A story that is being told, and how far it has come.
class Cutscene {
 public:
  explicit Cutscene(const CutsceneAsset& asset) : contents(asset.Contents()) {}

  const Content& CurrentContent() const { return contents.at(currentPosition); }
  // Null if this is the last picture.
  const Content* NextContent() const {
    return currentPosition + 1 < contents.size() ? &contents[currentPosition + 1] : nullptr;
  }
  // Returns false and changes nothing if there is no picture with this index.
  bool ChangeIndex(std::size_t position);
  bool IncreaseIndex() { return ChangeIndex(currentPosition + 1); }

 private:
  std::size_t currentPosition = 0;
  std::vector<Content> contents;
};

}  // namespace game
