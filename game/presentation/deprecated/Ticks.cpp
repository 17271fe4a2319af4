/*
 * Stores the state of a check box and reports it through events that are set in the JSON. A click
 * goes through OnClick to SetValue, which code can also call directly to set a value without the
 * click sound. TextTick adds a caption to this.
 */
#include "game/presentation/deprecated/Ticks.h"

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/presentation/widgets/choices/Tick.h"

namespace game {

ENGINE_CLASS(VisualTickUI);
ENGINE_CLASS(TickOld);
ENGINE_CLASS(TextTick);

void VisualTickUI::Describe(engine::Description<VisualTickUI>& d) {
  d.Field("tick", &VisualTickUI::tick);
}

void TickOld::Describe(engine::Description<TickOld>& d) {
  d.Field("selected", &TickOld::selected)
      .Field("onSelected", &TickOld::onSelected)
      .Field("onUnselected", &TickOld::onUnselected)
      .Field("changed", &TickOld::Changed)
      .Method("SetValue", &TickOld::SetValue)
      .Method("OnClick", &TickOld::OnClick);
}

// The state is stored before the events are raised, so a handler that calls OnClick toggles from
// the new value. The event for the new state comes first, then Changed.
void TickOld::SetValue(bool newSelected) {
  selected = newSelected;
  (selected ? onSelected : onUnselected)();
  Changed(newSelected);
}

void TickOld::OnClick() {
  SetValue(!selected);
  AudioManager::PlaySound("Button");
}

void TextTick::Describe(engine::Description<TextTick>& d) {
  d.Base<TickOld>().Needed("text", &TextTick::text);
}

void TextTick::SetText(const std::string& caption) { text->SetText(caption); }

}  // namespace game
