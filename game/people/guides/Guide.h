#pragma once

#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"

namespace engine {
class Sprite;
}

namespace game {

// A picture with a few words; the keys are those of texts.
struct GuidePage {
  engine::Ref<engine::Sprite> sprite;
  std::string headerKey;
  std::string textKey;
  // Where the button that it is about lies in the game's interface; none for many.
  std::string control;

  std::string Header() const;
  std::string Text() const;

  static void Describe(engine::Description<GuidePage>& d);
};

// Explains one thing about the game, on one page or more.
class GuideAsset : public engine::Asset {
 public:
  const std::vector<GuidePage>& Pages() const { return pages; }

  static void Describe(engine::Description<GuideAsset>& d);

 private:
  std::vector<GuidePage> pages;
};

// One reading of a guide, from the first page on.
class Guide {
 public:
  explicit Guide(const GuideAsset& guide) : asset(&guide) {}

  const GuidePage& Current() const { return asset->Pages().at(currentIndex); }
  std::size_t CurrentIndex() const { return currentIndex; }
  std::size_t Length() const { return asset->Pages().size(); }
  bool AtStart() const { return currentIndex == 0; }
  bool AtEnd() const { return currentIndex + 1 == Length(); }
  // False, and nothing changes, when there is no such page.
  bool ChangeIndex(std::size_t index);
  bool IncreaseIndex() { return ChangeIndex(currentIndex + 1); }
  bool DecreaseIndex() { return ChangeIndex(currentIndex - 1); }

 private:
  engine::Ref<const GuideAsset> asset;
  std::size_t currentIndex = 0;
};

}  // namespace game
