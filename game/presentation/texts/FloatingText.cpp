#include "game/presentation/texts/FloatingText.h"

#include <ranges>

#include "engine/content/Describe.h"
#include "engine/picture/text/WorldText.h"
#include "engine/time/Clock.h"
#include "game/core/Settings.h"
#include "game/foundation/Numbers.h"
#include "game/presentation/PresentationFiles.h"
#include "game/presentation/texts/SpriteText.h"

namespace game {

ENGINE_CLASS(FloatingSpriteText);
ENGINE_CLASS(FloatingMeshText);

namespace {

constexpr float scaleUpDuration = 0.16f;
constexpr float scaleDownDuration = 0.16f;
constexpr float idleDuration = 0.4f;
constexpr float disappearDuration = 0.33f;
constexpr float growth = 1.5f;

constexpr engine::Vector2 textPopupOffset{0, 22};
constexpr engine::Vector2 popupScale{1.1f, 1.1f};

constexpr float lineHeight = 8;
constexpr float characterWidth = 4.8f;

struct Shown {
  engine::Ref<FloatingText> text;
  float width;
};
std::vector<Shown> shown;

// The wanted place, or else the nearest above or below it where the text covers no other. As all
// rise at the same speed, none covers it later.
engine::Vector2 FreePlace(engine::Vector2 wanted, float width) {
  std::vector<float> taken;
  for (const Shown& other : shown) {
    engine::Vector2 place = other.text->Object().Position();
    if (std::abs(place.x - wanted.x) < (width + other.width) / 2) taken.push_back(place.y);
  }
  std::ranges::sort(taken);
  // A height is moved on by each text that it would cover.
  constexpr float rounding = 0.01f;
  auto covers = [](float a, float b) { return std::abs(a - b) < lineHeight - rounding; };
  float above = wanted.y;
  for (float height : taken) {
    if (covers(height, above)) above = height + lineHeight;
  }
  float below = wanted.y;
  for (float height : std::views::reverse(taken)) {
    if (covers(height, below)) below = height - lineHeight;
  }
  return {wanted.x, above - wanted.y <= wanted.y - below ? above : below};
}

// A game without such texts in its content does without them.
void Spawn(const engine::TemplateOf<FloatingText>& kind, const std::string& text,
           const engine::Color& color, engine::Vector2 position) {
  if (!kind.Get()) return;
  FloatingText& floating = PoolerV3::GetObject(kind);
  std::erase_if(shown, [&](const Shown& each) {
    return !each.text || each.text->Released() || each.text == &floating;
  });
  float width = static_cast<float>(text.size()) * characterWidth;
  floating.Set(text, color, FreePlace(position + textPopupOffset, width), popupScale);
  shown.push_back({&floating, width});
}

}  // namespace

void FloatingText::Set(const std::string& text, const engine::Color& color,
                       engine::Vector2 position, engine::Vector2 startScale) {
  textColor = color;
  SetTextColor(color);
  Object().SetPosition(position);
  startScaleVector = startScale;
  targetScaleVector = startScale * growth;
  Object().SetLocalScale(startScale);
  SetTextString(text);
  Enter(State::ScaleUp);
  Object().SetActive(true);
}

void FloatingText::OnInitialize() { Object().SetActive(false); }

void FloatingText::OnPoolEnd() {
  Object().SetActive(false);
  Object().SetLocalScale(startScaleVector);
}

void FloatingText::Enter(State next) {
  state = next;
  timer = 0;
}

void FloatingText::Update() {
  float delta = Time().Delta();
  Object().SetPosition(Object().Position() + engine::Vector2{0, moveSpeed * delta});
  timer += delta;
  auto share = [this](float duration) { return std::min(timer / duration, 1.0f); };

  switch (state) {
    case State::ScaleUp: {
      float t = share(scaleUpDuration);
      Object().SetLocalScale(Lerp(startScaleVector, targetScaleVector, t));
      if (t == 1) Enter(State::ScaleDown);
      break;
    }
    case State::ScaleDown: {
      float t = share(scaleDownDuration);
      Object().SetLocalScale(Lerp(targetScaleVector, startScaleVector, t));
      if (t == 1) Enter(State::Idle);
      break;
    }
    case State::Idle:
      if (timer >= idleDuration) Enter(State::Disapear);
      break;
    case State::Disapear: {
      float t = share(disappearDuration);
      textColor.a = 1 - t;
      SetTextColor(textColor);
      if (t == 1) Enter(State::None);
      break;
    }
    case State::None:
      Release();
  }
}

void FloatingText::Describe(engine::Description<FloatingText>& d) {
  d.Field("moveSpeed", &FloatingText::moveSpeed);
}

void FloatingSpriteText::SetTextString(const std::string& newText) { text->SetText(newText); }
void FloatingSpriteText::SetTextColor(const engine::Color& color) { text->SetColor(color); }

void FloatingSpriteText::Describe(engine::Description<FloatingSpriteText>& d) {
  d.Base<FloatingText>().Field("text", &FloatingSpriteText::text);
}

void FloatingMeshText::SetTextString(const std::string& newText) { text->SetText(newText); }
void FloatingMeshText::SetTextColor(const engine::Color& color) { text->color = color; }

void FloatingMeshText::Describe(engine::Description<FloatingMeshText>& d) {
  d.Base<FloatingText>().Field("text", &FloatingMeshText::text);
}

void PopupTextPooler::SpawnFloatingSpriteText(const std::string& text,
                                              const engine::Color& textColor,
                                              engine::Vector2 position) {
  if (!Settings::ShowFloatingDamage) return;
  Spawn(PresentationFiles::Instance()->FloatingSpriteTextTemplate, text, textColor, position);
}

void PopupTextPooler::SpawnFloatingNumber(float number, const engine::Color& textColor,
                                          engine::Vector2 position) {
  if (!Settings::ShowFloatingDamage || !PresentationFiles::Instance()->FloatingSpriteTextTemplate)
    return;
  SpawnFloatingSpriteText(NumberToStringWithSpacesAndSign(number), textColor, position);
}

void PopupTextPooler::SpawnFloatingMeshText(const std::string& text, const engine::Color& textColor,
                                            engine::Vector2 position) {
  Spawn(PresentationFiles::Instance()->FloatingMeshTextTemplate, text, textColor, position);
}

}  // namespace game
