#include "game/presentation/texts/FloatingText.h"

#include <algorithm>
#include <utility>

#include "engine/content/Describe.h"
#include "engine/device/Unicode.h"
#include "engine/graphics/text/WorldText.h"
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
// Where there are many numbers, the older ones fade until their opacity is `faint`. `faintingPace`
// is the change of opacity per second.
constexpr float faint = 0.3f;
constexpr float faintingPace = 5;

constexpr engine::Vector2 textPopupOffset{0, 22};
constexpr engine::Vector2 popupScale{1.1f, 1.1f};

// The size of one letter or digit in world units, and whether a text may move to the side to find a
// free position.
struct Letters {
  float height;
  float width;
  bool goesAside;
};
constexpr Letters numbers{5.2f, 3.3f, true};
constexpr Letters words{8, 4.8f, false};

float RoomAcross(const std::string& text, const Letters& letters) {
  float count = 0;
  for (char32_t letter : engine::Characters(text)) count += engine::IsWide(letter) ? 2 : 1;
  return count * letters.width;
}

struct Shown {
  engine::Ref<FloatingText> text;
  engine::Vector2 size;
  bool isNumber;
};
std::vector<Shown> shown;  // the oldest first

// Returns the wanted position if no other text covers it. Otherwise returns the nearest free
// position above it. If goesAside is true, positions to the left and right count, too. Never moves
// the text down, where it would cover the hero and the monsters. All texts rise at the same speed,
// so they don't cover each other later either.
engine::Vector2 FreePlace(engine::Vector2 wanted, engine::Vector2 size, bool goesAside) {
  constexpr float rounding = 0.01f;
  // The cost of moving a text to the side, compared with moving it up by the same distance. It is
  // below 1, so that texts rather move to the side.
  constexpr float sidewaysCosts = 0.7f;
  auto nearestAbove = [&](float x) {
    // For each text in the way: its y position, and the vertical distance to keep from it.
    std::vector<std::pair<float, float>> taken;
    for (const Shown& other : shown) {
      const engine::Vector2 place = other.text->Object().Position();
      if (std::abs(place.x - x) >= (size.x + other.size.x) / 2 - rounding) continue;
      taken.emplace_back(place.y, (size.y + other.size.y) / 2);
    }
    std::ranges::sort(taken);
    float y = wanted.y;
    for (const auto& [height, apart] : taken) {
      if (std::abs(height - y) < apart - rounding) y = height + apart;
    }
    return y;
  };
  engine::Vector2 best{wanted.x, nearestAbove(wanted.x)};
  if (!goesAside) return best;
  float least = best.y - wanted.y;
  for (float step : {-size.x, size.x}) {
    const float y = nearestAbove(wanted.x + step);
    const float way = y - wanted.y + size.x * sidewaysCosts;
    if (way >= least) continue;
    least = way;
    best = {wanted.x + step, y};
  }
  return best;
}

void ThinOutAround(engine::Vector2 place) {
  constexpr engine::Vector2 heap{90, 110};
  constexpr int readable = 5;
  const engine::Rect around = engine::Rect::FromCenter(place, heap);
  int newer = 0;
  for (auto each = shown.rbegin(); each != shown.rend(); ++each) {
    if (!each->isNumber || !around.Contains(each->text->Object().Position())) continue;
    if (++newer > readable) each->text->GiveWay();
  }
}

// Does nothing if the JSON sets no object template for this kind of text.
void Spawn(const engine::TemplateOf<FloatingText>& kind, const Letters& letters,
           const std::string& text, const engine::Color& color, engine::Vector2 position) {
  if (!kind.Get()) return;
  FloatingText& floating = PoolerV3::GetObject(kind);
  std::erase_if(shown, [&](const Shown& each) {
    return !each.text || each.text->Released() || each.text == &floating;
  });
  const engine::Vector2 size{RoomAcross(text, letters), letters.height};
  floating.Set(text, color, FreePlace(position + textPopupOffset, size, letters.goesAside),
               popupScale);
  shown.push_back({&floating, size, letters.goesAside});
  if (letters.goesAside) ThinOutAround(floating.Object().Position());
}

}  // namespace

void FloatingText::Set(const std::string& text, const engine::Color& color,
                       engine::Vector2 position, engine::Vector2 startScale) {
  textColor = color;
  givesWay = false;
  strength = 1;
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

void FloatingText::ShowColor() { SetTextColor(textColor.WithAlpha(textColor.a * strength)); }

void FloatingText::Update() {
  float delta = Time().Delta();
  if (givesWay && strength > faint) {
    strength = std::max(strength - delta * faintingPace, faint);
    ShowColor();
  }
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
      ShowColor();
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
  Spawn(PresentationFiles::Instance()->FloatingSpriteTextTemplate, numbers, text, textColor,
        position);
}

void PopupTextPooler::SpawnFloatingNumber(float number, const engine::Color& textColor,
                                          engine::Vector2 position, Wound wound) {
  const PresentationFiles& files = *PresentationFiles::Instance();
  const bool isOwn = wound == Wound::Own && files.OwnWoundTextTemplate.Get();
  const auto& kind = isOwn ? files.OwnWoundTextTemplate : files.FloatingSpriteTextTemplate;
  if (!Settings::ShowFloatingDamage || !kind.Get()) return;
  Spawn(kind, numbers, NumberToStringWithSpacesAndSign(number), textColor, position);
}

void PopupTextPooler::SpawnFloatingMeshText(const std::string& text, const engine::Color& textColor,
                                            engine::Vector2 position) {
  Spawn(PresentationFiles::Instance()->FloatingMeshTextTemplate, words, text, textColor, position);
}

}  // namespace game
