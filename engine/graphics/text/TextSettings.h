#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/content/Asset.h"
#include "engine/object/Color.h"
#include "engine/object/Ref.h"

namespace engine {

class Font;
class SpriteSet;

// Settings that all texts of the game share.
class TextSettings : public Asset {
 public:
  // A look that texts can use by its name: <style=Warning>...</style>.
  struct Style {
    std::optional<Color> color;
    std::optional<float> size;  // relative to the text's own size
    bool bold = false;
    bool italic = false;
    bool strike = false;

    static void Describe(Description<Style>& style);
  };

  Ref<Font> font;
  // Sprites for <sprite> tags. The text's own set is searched before this one.
  Ref<SpriteSet> sprites;
  std::map<std::string, Style> styles;

  // The settings that the game has set, or default ones before that.
  static const TextSettings& Current();
  // The font of the current settings, or a default one if they have none.
  static const Font& CurrentFont();
  static void SetCurrent(Ref<TextSettings> settings);

  static void Describe(Description<TextSettings>& settings);
};

}  // namespace engine
