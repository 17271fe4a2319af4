#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Canvases.h"
#include "engine/canvas/ContentSizeFitter.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutGroup.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/ScrollView.h"
#include "engine/graphics/text/WorldText.h"
#include "game/presentation/widgets/layout/MovingText.h"
#include "game/presentation/widgets/windows/Window.h"
#include "tests/drive/Driver.h"

namespace drive {

using engine::Label;
using engine::Rect;
using engine::SceneObject;
using engine::Vector2;

namespace {

// How much larger than its rectangle a text may be, in canvas units. Players don't notice such a
// small difference.
constexpr float unseen = 1.5f;
constexpr float faint = 0.05f;  // texts with a lower opacity count as invisible

// The area in which two rectangles overlap. Its size is 0 if they don't overlap.
Rect Shared(const Rect& a, const Rect& b) {
  const Vector2 min{std::max(a.min.x, b.min.x), std::max(a.min.y, b.min.y)};
  const Vector2 max{std::min(a.max.x, b.max.x), std::min(a.max.y, b.max.y)};
  return {min, {std::max(min.x, max.x), std::max(min.y, max.y)}};
}

Rect OnScreen(const engine::RectTransform& rect, const Rect& local) {
  return rect.ToScreen().Bounds(local);
}
Rect OnScreen(const engine::RectTransform& rect) { return OnScreen(rect, rect.LocalRect()); }
Rect OnScreen(const Label& label) {
  return OnScreen(label.Rect(), label.LaidOut().Bounds(label.Rect().LocalRect()));
}

// A text, and the area of the screen in which a player sees the text. The area is empty if the text
// has faded out, was scrolled away or lies outside of the screen.
struct Shown {
  const SceneObject* object;
  std::string name;
  Rect place;
};
std::string NameOf(const SceneObject& object) {
  return (object.Parent() ? object.Parent()->name + "/" : "") + object.name;
}
Shown See(const Label& label, Vector2 screen) {
  float alpha = label.Enabled() ? label.Alpha() : 0;
  const std::string text = WithoutTags(label.Text());
  // Some texts begin with blanks, to leave room for an icon. The area must not include these
  // blanks.
  const std::size_t blanks = std::min(text.find_first_not_of(' '), text.size());
  Rect place = OnScreen(label);
  place.min.x += place.Width() * static_cast<float>(blanks) / static_cast<float>(text.size());
  place = Shared(place, {{0, 0}, screen});
  for (const SceneObject* above = &label.Object(); above; above = above->Parent()) {
    auto* group = above->Get<engine::CanvasGroup>();
    if (group && group->Enabled()) alpha *= group->Alpha();
    auto* mask = above->Get<engine::Mask>();
    if (mask && mask->Enabled()) {
      place = Shared(place, OnScreen(*above->Get<engine::RectTransform>()));
    }
  }
  if (alpha <= faint || blanks == text.size()) place = {};
  return {&label.Object(), NameOf(label.Object()) + " \"" + text + "\"", place};
}
bool IsSeen(const Shown& text) { return text.place.Width() > 0 && text.place.Height() > 0; }

bool IsIn(const SceneObject& object, const SceneObject& above) {
  const SceneObject* each = &object;
  while (each && each != &above) each = each->Parent();
  return each != nullptr;
}

// Whether two elements belong to the same window. Texts of the same window must not cover one
// another. A text of another window may: players see the covered text when they close that window.
bool AreInOneWindow(const SceneObject& a, const SceneObject& b) {
  auto* window = a.GetInParents<game::Window>();
  return window && window == b.GetInParents<game::Window>();
}

bool Meet(const Shown& text, const Shown& other, float pixels) {
  const Vector2 both = Shared(text.place, other.place).Size();
  return std::min(both.x, both.y) > pixels && AreInOneWindow(*text.object, *other.object);
}

// The elements that cover a text. Checks the left end, the middle and the right end of the text, so
// a text that is covered completely gives three entries.
std::vector<const SceneObject*> Covering(const Shown& text, const engine::Canvases& canvases,
                                         float pixels) {
  const Vector2 middle = text.place.Center();
  std::vector<const SceneObject*> found;
  for (float x : {text.place.min.x + pixels, middle.x, text.place.max.x - pixels}) {
    const SceneObject* top = canvases.Hit({x, middle.y});
    if (!top || IsIn(*text.object, *top) || !canvases.IsAbove(*top, *text.object)) continue;
    if (top->Get<engine::Graphic>()->Alpha() > faint) found.push_back(top);
  }
  return found;
}

// How much larger a text is than its rectangle, in canvas units.
Vector2 Excess(const Label& label) {
  const SceneObject* parent = label.Object().Parent();
  if (parent && parent->Get<game::MovingText>() && !label.Format().wraps) return {};
  Vector2 over = label.TextSize() - label.Rect().Size();
  // A layout group makes the rectangle of each text as large as the text needs, even if this
  // rectangle doesn't fit into the group. So check also whether the text reaches out of the group.
  if (parent && parent->Get<engine::LayoutGroup>() && !parent->Get<engine::ContentSizeFitter>()) {
    const Rect row = OnScreen(*parent->Get<engine::RectTransform>()), text = OnScreen(label);
    const Vector2 beyond = text.Size() - Shared(row, text).Size();
    const float unit = label.Rect().ToScreen().x.x;
    over = {std::max(over.x, beyond.x / unit), std::max(over.y, beyond.y / unit)};
  }
  return over;
}

// Whether a word is longer than its line, so that a part of the word is on the next line.
bool BreaksWord(const Label& label) {
  const auto breaks = std::ranges::count_if(WithoutTags(label.Text()),
                                            [](char c) { return c == ' ' || c == '\n'; });
  return label.LaidOut().LineCount() > breaks + 1;
}

// Whether a part of this text can never be seen. That is so if the text, or the background image
// around it, reaches out of the area through which players can scroll.
bool IsCut(const Label& label, float pixels) {
  auto* view = label.Object().GetInParents<engine::ScrollView>();
  if (!view || !view->content || !IsIn(label.Object(), view->content->Object())) return false;
  const SceneObject* parent = label.Object().Parent();
  const bool hasPlate = parent->Get<engine::Image>() && parent->Get<engine::ContentSizeFitter>();
  const Rect whole = hasPlate ? OnScreen(*parent->Get<engine::RectTransform>()) : OnScreen(label);
  const Vector2 beyond = whole.Size() - Shared(whole, OnScreen(*view->content)).Size();
  return std::max(beyond.x, beyond.y) > pixels;
}

}  // namespace

std::string WithoutTags(std::string_view text) {
  std::string plain;
  bool inTag = false;
  for (char c : text) {
    if (c == '<') inTag = true;
    if (!inTag) plain += c;
    if (c == '>') inTag = false;
  }
  return plain;
}

// Checks all visible texts on screens of three shapes: 16:9, wider than that, and 4:3.
void Driver::CheckTexts() {
  constexpr int sizes[][2] = {{1280, 720}, {1600, 720}, {1024, 768}};
  std::string wrong;
  for (const auto& size : sizes) {
    App().SetSize(size[0], size[1]);
    Run(2 * frameLength);
    for (const std::string& each : UnfitTexts()) {
      wrong += "\n  " + std::to_string(size[0]) + ": " + each;
    }
  }
  App().SetSize(width, height);
  Run(frameLength);
  if (!wrong.empty()) Fail("These texts don't fit" + wrong);
}

std::vector<std::string> Driver::UnfitTexts() {
  constexpr float heightInUnits = 360;
  const auto& canvases = App().world.Get<engine::Canvases>();
  const Vector2 screen = canvases.ScreenSize();
  const float pixels = unseen * screen.y / heightInUnits;
  std::vector<std::string> wrong;
  std::vector<Shown> texts;
  for (auto* label : App().world.scene.FindAll<Label>()) {
    if (label->Text().empty()) continue;
    const Shown text = See(*label, screen);
    if (!IsSeen(text)) continue;
    const Vector2 over = Excess(*label);
    if (std::max(over.x, over.y) > unseen) {
      wrong.push_back(text.name + " is too large by " + std::to_string(static_cast<int>(over.x)) +
                      ", " + std::to_string(static_cast<int>(over.y)));
    }
    if (BreaksWord(*label)) wrong.push_back(text.name + " breaks a word");
    if (IsCut(*label, pixels)) wrong.push_back(text.name + " is cut off");
    const auto covering = Covering(text, canvases, pixels);
    // If all three checked points are covered, a panel has opened above the text. That is intended.
    if (covering.size() == 3) continue;
    for (const SceneObject* each : covering) {
      if (!AreInOneWindow(*text.object, *each)) continue;
      wrong.push_back(text.name + " lies under " + NameOf(*each));
    }
    for (const Shown& other : texts) {
      if (Meet(text, other, pixels)) wrong.push_back(text.name + " lies on " + other.name);
    }
    texts.push_back(text);
  }
  return wrong;
}

std::string Driver::EverythingVisible() {
  std::string all = "On the screen: ";
  const Vector2 screen = App().world.Get<engine::Canvases>().ScreenSize();
  for (auto* label : App().world.scene.FindAll<Label>()) {
    if (label->Text().empty() || !IsSeen(See(*label, screen))) continue;
    all += "\"" + WithoutTags(label->Text()) + "\" ";
  }
  for (auto* text : App().world.scene.FindAll<engine::WorldText>()) {
    if (text->IsVisible()) all += "\"" + WithoutTags(text->Text()) + "\" ";
  }
  return all;
}

}  // namespace drive
