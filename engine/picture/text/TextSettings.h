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

// What all texts of the game have in common.
class TextSettings : public Asset {
 public:
  // A look that texts give by its name: <style=Warning>...</style>.
  struct Style {
    std::optional<Color> color;
    std::optional<float> size;  // in parts of the text's size
    bool bold = false;
    bool italic = false;
    bool strike = false;

    static void Describe(Description<Style>& style);
  };

  Ref<Font> font;
  // Where sprite tags look after the text's own set.
  Ref<SpriteSet> sprites;
  std::map<std::string, Style> styles;

  // Those in force: plain ones until the game has set its own.
  static const TextSettings& Current();
  // Their font, or a plain one.
  static const Font& CurrentFont();
  static void SetCurrent(Ref<TextSettings> settings);

  static void Describe(Description<TextSettings>& settings);
};

}  // namespace engine
