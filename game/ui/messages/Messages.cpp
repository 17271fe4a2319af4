/*
 * Shows two kinds of messages, both fed by global events. Log messages go into a queue, and
 * GameLogUI gives at most one per frame to a free row. The row runs through its stages by
 * callbacks, and the last one returns it to the list of free rows. A warning has no queue: a new
 * text stops the running routine and takes the place of the old one.
 */
#include "game/ui/messages/Messages.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutElement.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/core/GlobalEvents.h"
#include "game/foundation/Delays.h"
#include "game/presentation/widgets/fades/CanvasFades.h"

namespace game {
namespace {

// Times are in seconds.
constexpr float messageTime = 3;
constexpr float fadeTime = 0.5f;
constexpr float shrinkTime = 0.5f;
constexpr float lettersReadInASecond = 20;
constexpr float warningFadeSpeed = 2;

// Counts letters, not bytes: a letter can consist of several bytes.
std::size_t CountLetters(const std::string& text) {
  // In UTF-8, the bytes after the first one of a letter have the form 10xxxxxx and are skipped. So
  // the two bytes C3 A9 count as one letter.
  return static_cast<std::size_t>(
      std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; }));
}

}  // namespace

ENGINE_CLASS(GameMessageUI);
ENGINE_CLASS(GameLogUI);
ENGINE_CLASS(InGameWarning);

void GameMessageUI::Describe(engine::Description<GameMessageUI>& d) {
  d.Needed("layoutElement", &GameMessageUI::layoutElement)
      .Needed("fadeUI", &GameMessageUI::fadeUI)
      .Needed("icon", &GameMessageUI::icon)
      .Needed("text", &GameMessageUI::text);
}

void GameMessageUI::Initialize(const LogMessage& message, float duration,
                               std::function<void()> onEnd) {
  icon->SetSprite(message.Sprite);
  icon->Object().SetActive(bool(message.Sprite));
  text->SetText(message.Text);
  Object().SetActive(true);
  // The stages follow each other: 0.5 s fading in, the given duration, 0.5 s fading out and 0.5 s
  // shrinking. With messageTime, a row is busy for about 4.5 s.
  fadeUI->StartFadeIn(fadeTime, [this, duration, onEnd] {
    WaitFor(*this, duration, [this, onEnd] { StartDisabling(onEnd); });
  });
}

void GameMessageUI::StartDisabling(std::function<void()> onEnd) {
  fadeUI->StartFadeOut(fadeTime, [this, onEnd] { StartRoutine(Shrink(shrinkTime, onEnd)); });
}

engine::Routine GameMessageUI::Shrink(float duration, std::function<void()> onEnd) {
  // Read before the loop, which changes the height. A row without height skips the loop and ends
  // at once.
  const float height = Object().GetOrAdd<engine::RectTransform>().Height();
  for (float left = height; left > 0;) {
    // A row 60 high that shrinks in 0.5 s loses 60 * 0.1 / 0.5 = 12 in a frame of 0.1 s.
    left -= height * Time().Delta() / duration;
    layoutElement->SetPreferredHeight(std::max(left, 0.0f));
    co_yield engine::NextFrame{};
  }
  layoutElement->SetPreferredHeight({});  // back to the height of the text
  Object().SetActive(false);
  // Comes last, because the row can get a new message as soon as it is handed back.
  onEnd();
}

void GameLogUI::Describe(engine::Description<GameLogUI>& d) {
  d.Field("availableMessageUIs", &GameLogUI::availableMessageUIs);
}

void GameLogUI::Awake() {
  for (auto& row : availableMessageUIs) row->Object().SetActive(false);
  GlobalEvents::LogMessageEvent.Add(this, &GameLogUI::AddMessage);
}

void GameLogUI::Update() {
  if (messages.empty() || availableMessageUIs.empty()) return;
  LogMessage message = std::move(messages.front());
  messages.pop_front();
  // The row leaves the list while it is in use, so no second message can overwrite it.
  engine::Ref<GameMessageUI> row = availableMessageUIs.front();
  availableMessageUIs.erase(availableMessageUIs.begin());
  // The callback holds its own copy of the reference, since it runs long after this function has
  // returned.
  row->Initialize(message, messageTime, [this, row] { Free(row); });
}

void GameLogUI::Free(engine::Ref<GameMessageUI> row) {
  // Moves the row behind its siblings, so that its next message comes after those still shown.
  row->Object().SetAsLastSibling();
  availableMessageUIs.push_back(row);
}

void InGameWarning::Describe(engine::Description<InGameWarning>& d) {
  d.Needed("text", &InGameWarning::text)
      .Field("plate", &InGameWarning::plate)
      .Field("minSize", &InGameWarning::minSize)
      .Field("maxSize", &InGameWarning::maxSize)
      .Field("growFactor", &InGameWarning::growFactor)
      .Field("minOpacity", &InGameWarning::minOpacity)
      .Field("maxOpacity", &InGameWarning::maxOpacity);
}

void InGameWarning::Awake() {
  text->SetText("");
  GlobalEvents::WarningEvent.Add(this, &InGameWarning::ShowText);
  Object().SetActive(false);
}

void InGameWarning::ShowText(const std::string& newText, const engine::Color& color) {
  // Stands before the check below, so even a repeated warning comes to the front again.
  Object().SetAsLastSibling();
  // Pop clears the text when it ends, so the same warning can appear again later.
  if (newText == text->Text()) return;
  // A warning that was interrupted can leave the object enlarged.
  Object().SetLocalScale({1, 1});
  text->SetColor(color.WithAlpha(maxOpacity));
  // The outline is a dark shade of the same colour, which makes the text less glaring.
  constexpr float shade = 0.16f;
  text->SetOutlineColor({color.r * shade, color.g * shade, color.b * shade});
  if (plate) plate->SetAlpha(maxOpacity);
  text->SetText(newText);
  Object().SetActive(true);
  // Without this, the old routine would also change the scale, and would clear the new text when
  // its own time is up.
  StopAllRoutines();
  StartRoutine(Pop());
}

engine::Routine InGameWarning::Pop() {
  float size = 1;
  while (size < maxSize) {
    // The limit makes the size hit maxSize exactly, which ends the loop. With the default values,
    // growing takes 0.1 s and shrinking back another 0.1 s.
    size = std::min(size + Time().RealDelta() * growFactor, maxSize);
    Object().SetLocalScale({size, size});
    co_yield engine::NextFrame{};
  }
  while (size > minSize) {
    size = std::max(size - Time().RealDelta() * growFactor, minSize);
    Object().SetLocalScale({size, size});
    co_yield engine::NextFrame{};
  }
  // A text of 40 letters stays for 2 s before it fades. Spaces count too.
  co_yield engine::RealSeconds{static_cast<float>(CountLetters(text->Text())) /
                               lettersReadInASecond};
  while (text->Alpha() > minOpacity) {
    // With the default opacities, fading from 1 to 0 at speed 2 takes half a second.
    text->SetAlpha(std::max(text->Alpha() - warningFadeSpeed * Time().RealDelta(), minOpacity));
    if (plate) plate->SetAlpha(text->Alpha());
    co_yield engine::NextFrame{};
  }
  text->SetText("");
  Object().SetActive(false);
}

}  // namespace game
