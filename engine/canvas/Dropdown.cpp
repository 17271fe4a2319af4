#include "engine/canvas/Dropdown.h"

#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Canvases.h"
#include "engine/canvas/Hotkey.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutElement.h"
#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "engine/object/Scene.h"
#include "engine/time/World.h"

namespace engine {
namespace {

// Higher than all sorting orders in the game, so that the list covers everything.
constexpr int listSortingOrder = 1000;

class DropdownRow : public Component, public IPointerClick {
 public:
  Ref<Dropdown> owner;
  int index = 0;

  void OnPointerClick(const PointerEvent&) override {
    owner->Close();
    owner->SetValue(index);
  }
};

}  // namespace

ENGINE_CLASS(Dropdown);

void Dropdown::Describe(Description<Dropdown>& d) {
  d.Field("caption", &Dropdown::caption)
      .Field("list", &Dropdown::list)
      .Field("row", &Dropdown::row)
      .Field("options", &Dropdown::options)
      .Field("value", &Dropdown::value)
      .Field("changed", &Dropdown::Changed);
}

void Dropdown::Awake() {
  if (list) list->SetActive(false);
  if (static_cast<std::size_t>(value) < options.size()) SetCaptionText(options[value]);
}

void Dropdown::SetParts(Ref<Label> newCaption, Ref<SceneObject> newList, Ref<Template> newRow) {
  caption = newCaption;
  list = newList;
  row = newRow;
}

void Dropdown::ClearOptions() {
  options.clear();
  value = 0;
  SetCaptionText("");
}

void Dropdown::AddOptions(const std::vector<std::string>& texts) {
  options.insert(options.end(), texts.begin(), texts.end());
  if (static_cast<std::size_t>(value) < options.size()) SetCaptionText(options[value]);
}

void Dropdown::SetValue(int index) {
  int before = value;
  SetValueSilently(index);
  if (value != before) Changed(value);
}

void Dropdown::SetValueSilently(int index) {
  index = std::clamp(index, 0, std::max(0, static_cast<int>(options.size()) - 1));
  if (index == value) return;
  value = index;
  SetCaptionText(options[static_cast<std::size_t>(value)]);
}

const std::string& Dropdown::CaptionText() const { return caption->Text(); }
void Dropdown::SetCaptionText(const std::string& text) {
  if (caption) caption->SetText(text);
}

void Dropdown::Open() {
  if (!list || !row || list->ActiveSelf()) return;
  list->GetOrAdd<Canvas>().SetSortingOrder(listSortingOrder);

  // A huge invisible button behind the rows. It receives all taps beside the rows and closes the
  // list.
  SceneObject& around = list->Scene().Create("Around", list.Get());
  around.SetSiblingIndex(0);
  auto& rect = around.Add<RectTransform>();
  rect.SetSize({1e5f, 1e5f});
  around.Add<LayoutElement>().SetIgnoresLayout(true);
  around.Add<Image>().SetAlpha(0);
  around.Add<Button>().Clicked.Add(this, &Dropdown::Close);
  // Escape acts as a tap far outside of the screen, where no row covers the button. So it closes
  // the list, too.
  around.Add<Hotkey>().keys = {{Key::Escape, {0.9f, 0.9f}}};
  rows.push_back(&around);

  for (std::size_t i = 0; i < options.size(); ++i) {
    SceneObject& option = row->Create(list.Get());
    if (auto* label = option.GetInChildren<Label>(true)) label->SetText(options[i]);
    auto& choice = option.Add<DropdownRow>();
    choice.owner = this;
    choice.index = static_cast<int>(i);
    rows.push_back(&option);
  }
  list->SetActive(true);
  KeepOnScreen();
}

// If the list doesn't fit on the screen, mirrors its anchors and pivot. The list then opens upwards
// instead of downwards, or the other way round.
void Dropdown::KeepOnScreen() {
  auto& canvases = World().Get<Canvases>();
  canvases.LayOut();
  auto& rect = list->GetOrAdd<RectTransform>();
  Rect covered = rect.ToScreen().Bounds(rect.LocalRect());
  constexpr float rounding = 0.5f;
  if (covered.min.y > -rounding && covered.max.y < canvases.ScreenSize().y + rounding) return;
  Vector2 min = rect.AnchorMin();
  Vector2 max = rect.AnchorMax();
  Vector2 position = rect.AnchoredPosition();
  rect.SetAnchors({min.x, 1 - max.y}, {max.x, 1 - min.y});
  rect.SetPivot({rect.Pivot().x, 1 - rect.Pivot().y});
  rect.SetAnchoredPosition({position.x, -position.y});
}

void Dropdown::Close() {
  if (list) list->SetActive(false);
  for (const auto& each : std::exchange(rows, {})) {
    if (each) each->Destroy();
  }
}

}  // namespace engine
