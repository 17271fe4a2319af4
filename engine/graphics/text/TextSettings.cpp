/*
 * Keeps the settings that are in force for the whole game in one static reference, which
 * SetCurrent replaces and which Current and CurrentFont read on each call, with plain defaults to
 * fall back on.
 */
#include "engine/graphics/text/TextSettings.h"

#include "engine/content/Describe.h"
#include "engine/graphics/text/Font.h"
#include "engine/graphics/text/SpriteSet.h"

namespace engine {

ENGINE_CLASS(TextSettings);

namespace {

Ref<TextSettings>& Chosen() {
  static Ref<TextSettings> chosen;
  return chosen;
}

}  // namespace

void TextSettings::Style::Describe(Description<Style>& style) {
  style.Field("color", &Style::color)
      .Field("size", &Style::size)
      .Field("bold", &Style::bold)
      .Field("italic", &Style::italic)
      .Field("strike", &Style::strike);
}

void TextSettings::Describe(Description<TextSettings>& settings) {
  settings.Field("font", &TextSettings::font)
      .Field("sprites", &TextSettings::sprites)
      .Field("styles", &TextSettings::styles);
}

const TextSettings& TextSettings::Current() {
  static const TextSettings plain;
  return Chosen() ? *Chosen() : plain;
}

const Font& TextSettings::CurrentFont() {
  static const Font plain;
  // Settings may have been set without a font, so this needs its own fallback.
  const Ref<Font>& chosen = Current().font;
  return chosen ? *chosen : plain;
}

// Null makes Current return the default settings again.
void TextSettings::SetCurrent(Ref<TextSettings> settings) { Chosen() = settings; }

}  // namespace engine
