/*
 * Keeps a line of UTF-8 text and a cursor in step with what the player sees. Typed text and the
 * deleting keys go through Edit, while arrow keys and taps go through MoveCursor, and both end in
 * Show, which lays out the label and places the caret. The cursor is a byte index for which Begins
 * must be true, so code that changes the text has to adjust the cursor before it calls Show.
 * Update does nothing but blink the caret.
 */
#include "engine/canvas/TextField.h"

#include "engine/canvas/Image.h"
#include "engine/content/Describe.h"
#include "engine/device/Window.h"
#include "engine/object/Scene.h"
#include "engine/time/World.h"

namespace engine {
namespace {

constexpr float caretWidth = 1;
constexpr double blinkSeconds = 1;

// Whether a character begins at this byte. Combining accents belong to the character before them,
// so that the cursor never stands between the two.
bool Begins(const std::string& text, std::size_t at) {
  // Where char is signed, a byte such as 0xCC is negative and would never equal the constants
  // below.
  auto byte = [&text](std::size_t i) { return static_cast<unsigned char>(text[i]); };
  // Both ends of the text count as beginnings, which stops the loops in Before, After and
  // SetTextSilently.
  if (at == 0 || at >= text.size()) return true;
  // Bytes of the form 10xxxxxx continue a UTF-8 character: in "é", stored as C3 A9, index 1 is no
  // beginning.
  if ((byte(at) & 0xC0) == 0x80) return false;
  // Combining accents are the characters from U+0300 to U+036F.
  bool isAccent =
      at + 1 < text.size() && (byte(at) == 0xCC || (byte(at) == 0xCD && byte(at + 1) < 0xB0));
  return !isAccent;
}

// Removes control characters, such as line breaks.
std::string Printable(std::string_view typed) {
  std::string printable(typed);
  // Where char is signed, the bytes of characters beyond ASCII are negative. Without c >= 0 they
  // would count as control characters and be erased.
  std::erase_if(printable, [](char c) { return (c >= 0 && c < ' ') || c == 0x7f; });
  return printable;
}

}  // namespace

ENGINE_CLASS(TextField);

void TextField::Describe(Description<TextField>& d) {
  d.Field("label", &TextField::label)
      .Field("placeholder", &TextField::placeholder)
      .Field("text", &TextField::text)
      .Field("changed", &TextField::Changed)
      .Field("submitted", &TextField::Submitted)
      .Method("SetText", &TextField::SetText)
      .Method("Focus", &TextField::Focus);
}

void TextField::Awake() {
  TextFormat format = label->Format();
  format.hasTags = false;
  format.wraps = false;
  label->SetFormat(format);
  auto& rect = label->Object().GetOrAdd<RectTransform>();
  labelPosition = rect.AnchoredPosition();
  SceneObject& object = label->Object().Scene().Create("Caret", &label->Object(), false);
  caret = &object.Add<Image>();
  caret->takesHits = false;
  object.Add<RectTransform>();
  cursor = text.size();
  Show();
}

void TextField::OnDisable() {
  if (IsFocused()) World().Get<Input>().TypeTo(nullptr);
}

void TextField::SetText(const std::string& newText) {
  // Also ends the recursion when a handler of Changed sets the same text again.
  if (text == newText) return;
  SetTextSilently(newText);
  Changed(text);
}

void TextField::SetTextSilently(const std::string& newText) {
  text = newText;
  // The old cursor may lie beyond the new text or inside one of its characters. With the cursor at
  // 1 and the new text "é" (two bytes), it steps back to 0.
  cursor = std::min(cursor, text.size());
  while (!Begins(text, cursor)) --cursor;
  Show();
}

void TextField::Focus() {
  World().Get<Input>().TypeTo(this);
  cursor = text.size();
  blinkStart = Time().RealTime();
  Show();
  if (auto* window = World().Find<Window>()) {
    const auto& rect = Object().GetOrAdd<RectTransform>();
    window->BeginTyping(rect.ToScreen().Bounds(rect.LocalRect()));
  }
}

bool TextField::IsFocused() const { return World().Get<Input>().IsTypingTo(this); }

void TextField::OnTypingEnded() {
  Show();
  if (auto* window = World().Find<Window>()) window->EndTyping();
}

void TextField::OnPointerDown(const PointerEvent& event) {
  // Focus puts the cursor at the end, so it has to come before the tapped position is applied.
  Focus();
  auto& rect = label->Rect();
  MoveCursor(label->LaidOut().ByteAt(rect.ScreenToLocal(event.position), rect.LocalRect()));
}

std::size_t TextField::Before(std::size_t position) const {
  // Goes back one byte, then on to the start of that character: in "aé", 3 becomes 2 and then 1.
  // At 0 it stays at 0, so Backspace there gives Edit an empty range.
  if (position > 0) --position;
  while (!Begins(text, position)) --position;
  return position;
}

std::size_t TextField::After(std::size_t position) const {
  if (position < text.size()) ++position;
  while (!Begins(text, position)) ++position;
  return position;
}

void TextField::OnText(std::string_view typed) { Edit(cursor, cursor, Printable(typed)); }

void TextField::OnKey(Key key, bool /*shift*/, bool /*control*/) {
  switch (key) {
    case Key::Backspace:
      return Edit(Before(cursor), cursor, {});
    case Key::Delete:
      return Edit(cursor, After(cursor), {});
    case Key::Left:
      return MoveCursor(Before(cursor));
    case Key::Right:
      return MoveCursor(After(cursor));
    case Key::Home:
      return MoveCursor(0);
    case Key::End:
      return MoveCursor(text.size());
    case Key::Enter:
      // End the typing first, so that a handler of Submitted can call Focus again without having
      // it undone here.
      World().Get<Input>().TypeTo(nullptr);
      return Submitted();
    case Key::Escape:
      return World().Get<Input>().TypeTo(nullptr);
    default:
      return;
  }
}

void TextField::Edit(std::size_t from, std::size_t to, std::string_view with) {
  if (from == to && with.empty()) return;
  text.replace(from, to - from, with);
  MoveCursor(from + with.size());
  // Raised last, when text, cursor and label already agree, since a handler may call SetText.
  Changed(text);
}

void TextField::MoveCursor(std::size_t position) {
  cursor = position;
  blinkStart = Time().RealTime();
  Show();
}

void TextField::Show() {
  // SetText can be called before Awake has created the caret. Awake calls Show itself later.
  if (!label || !caret) return;
  label->SetText(text);
  if (placeholder) placeholder->SetActive(text.empty());
  bool focused = IsFocused();
  caret->Object().SetActive(focused);

  auto& rect = label->Rect();
  Rect box = rect.LocalRect();
  Rect line = label->LaidOut().Caret(cursor, box);
  // If the text is too long for the label, shift it so that the cursor is visible, but never beyond
  // the first or last character.
  float start = label->LaidOut().Caret(0, box).min.x;
  float end = label->LaidOut().Caret(text.size(), box).max.x + caretWidth;
  float slide = 0;
  if (focused && end - start > box.Width()) {
    // Start from the present shift, so that the label moves only when the cursor would leave the
    // box.
    slide = rect.AnchoredPosition().x - labelPosition.x;
    slide = std::clamp(slide, box.max.x - end, box.min.x - start);
    // With a box from 0 to 100 and the cursor at 120, a slide of 0 becomes 100 - 1 - 120 = -21,
    // which puts the caret at the right edge.
    slide = std::clamp(slide, box.min.x - line.min.x, box.max.x - caretWidth - line.max.x);
  }
  rect.SetAnchoredPosition(labelPosition + Vector2{slide, 0});

  auto& place = caret->Rect();
  place.SetAnchors({0, 0}, {0, 0});
  place.SetPivot({0, 0});
  // The caret is a child of the label and moves with it, so the slide isn't added here.
  place.SetAnchoredPosition(line.min - box.min);
  place.SetSizeDelta({caretWidth, line.Height()});
  caret->SetColor(label->Color());
}

void TextField::Update() {
  if (!caret || !caret->Object().ActiveSelf()) return;
  double since = Time().RealTime() - blinkStart;
  // Visible during the first half of each second since blinkStart: at 0.3 but not at 0.7. It
  // disables only the image, because the object's active state tells whether the field has the
  // focus.
  caret->SetEnabled(std::fmod(since, blinkSeconds) < blinkSeconds / 2);
}

}  // namespace engine
