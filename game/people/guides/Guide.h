#pragma once

#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"

namespace engine {
class Sprite;
}

namespace game {

// A page of a guide: a picture, a heading and a short text. The keys are localization keys.
struct GuidePage {
  engine::Ref<engine::Sprite> sprite;
  std::string headerKey;
  std::string textKey;
  // The path of the explained button inside the game's interface, for example
  // "Hud/Controls/ShiftButton". May be empty.
  std::string control;

  std::string Header() const;
  std::string Text() const;

  static void Describe(engine::Description<GuidePage>& d);
};

// Explains one subject of the game on one or more pages.
class GuideAsset : public engine::Asset {
 public:
  const std::vector<GuidePage>& Pages() const { return pages; }

  static void Describe(engine::Description<GuideAsset>& d);

 private:
  std::vector<GuidePage> pages;
};

// A guide that is being read. Begins with the first page.
class Guide {
 public:
  explicit Guide(const GuideAsset& guide) : asset(&guide) {}

  const GuidePage& Current() const { return asset->Pages().at(currentIndex); }
  std::size_t CurrentIndex() const { return currentIndex; }
  std::size_t Length() const { return asset->Pages().size(); }
  bool AtStart() const { return currentIndex == 0; }
  bool AtEnd() const { return currentIndex + 1 == Length(); }
  // Returns false and changes nothing if there is no page with this index.
  bool ChangeIndex(std::size_t index);
  bool IncreaseIndex() { return ChangeIndex(currentIndex + 1); }
  bool DecreaseIndex() { return ChangeIndex(currentIndex - 1); }

 private:
  engine::Ref<const GuideAsset> asset;
  std::size_t currentIndex = 0;
};

}  // namespace game
