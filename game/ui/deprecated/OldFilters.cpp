/*
 * Decides by type and rarity whether an item passes, and keeps the player's choices in the
 * settings. There are separate designs here. In one, a window listens to the events of its ticks
 * and slider, gathers the choices in memory and writes them as one record when it closes. In the
 * others, a slider or tick reads its own value when enabled, answers queries from memory and
 * writes the value back when disabled. The group of filter assets takes no input from these
 * controls and only combines its enabled entries.
 */
#include "game/ui/deprecated/OldFilters.h"

#include <algorithm>

#include "engine/canvas/Label.h"
#include "engine/canvas/Slider.h"
#include "engine/object/SceneObject.h"
#include "game/core/SavedRecords.h"
#include "game/foundation/Numbers.h"
#include "game/items/ObjectType.h"
#include "game/items/filters/FilterAsset.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/presentation/widgets/windows/UIAnimator.h"
#include "game/ui/deprecated/ButtonStates.h"
#include "game/ui/deprecated/OldRarities.h"

namespace game {

ENGINE_CLASS(ItemTypeTick);
ENGINE_CLASS(MaxRaritySlider);
ENGINE_CLASS(FilterWindowOld);
ENGINE_CLASS(FilterSlider);
ENGINE_CLASS(SimpleFilterWindow);
ENGINE_CLASS(FilterTick);
ENGINE_CLASS(FilterGroupOLD);

namespace {

// The record that FilterWindowOld saves. The optional list tells a record without types, which
// leaves the selection alone, from an empty list, which means that no type is selected. Inside
// FilterGroupOLD, the name FilterData means its nested struct instead.
struct FilterData {
  int maxRarity = 0;
  std::optional<std::vector<std::string>> typeIds;

  static void Describe(engine::Description<FilterData>& d) {
    d.Field("maxRarity", &FilterData::maxRarity).Field("typeIds", &FilterData::typeIds);
  }
};

}  // namespace

void ItemTypeTick::Describe(engine::Description<ItemTypeTick>& d) {
  d.Base<TickOld>().Needed("itemType", &ItemTypeTick::itemType);
}

void MaxRaritySlider::Describe(engine::Description<MaxRaritySlider>& d) {
  d.Needed("slider", &MaxRaritySlider::slider)
      .Needed("raritiesText", &MaxRaritySlider::raritiesText)
      .Field("selectedOverlays", &MaxRaritySlider::selectedOverlays)
      .Method("OnValueChanged", &MaxRaritySlider::OnValueChanged);
}

void MaxRaritySlider::SetValue(int value) {
  slider->SetValueSilently(value);
  UpdateUI(value);
}

void MaxRaritySlider::UpdateUI(int value) {
  // A value of 3 turns on the overlays 0, 1 and 2 and turns off the rest. Zero turns them all off.
  for (std::size_t i = 0; i < selectedOverlays.size(); ++i) {
    selectedOverlays[i]->SetActive(static_cast<int>(i) < value);
  }
  raritiesText->SetText(DescribeOldRarities(1, value));
}

void MaxRaritySlider::OnValueChanged(double value) {
  // The whole number goes back to the slider silently, and the overlays and text are up to date
  // before listeners hear of the change.
  SetValue(ToInt(value));
  Changed(ToInt(value));
}

void FilterWindowOld::Describe(engine::Description<FilterWindowOld>& d) {
  d.Needed("saveKey", &FilterWindowOld::saveKey)
      .Needed("animator", &FilterWindowOld::animator)
      .Needed("ticks", &FilterWindowOld::ticks)
      .Needed("raritySlider", &FilterWindowOld::raritySlider)
      .Method("Open", &FilterWindowOld::Open)
      .Method("Close", &FilterWindowOld::Close);
}

// Runs at the first Open. The order matters: all types are selected first, so that they stay
// selected if Load finds no record or no list of types.
void FilterWindowOld::Initialize() {
  initialized = true;
  for (const auto& tick : ticks) AddType(tick->ItemType().Get());
  Load();
  raritySlider->SetValue(maxRarity);
  raritySlider->Changed.Add(this, &FilterWindowOld::ChangeRarityValue);
  // Each tick gets its value before the window listens to it, so restoring the choices here can't
  // call OnTypeChanged.
  for (const auto& tick : ticks) {
    tick->SetValue(selectedItemTypes.contains(tick->ItemType().Get()));
    tick->TypeChanged.Add(this, &FilterWindowOld::OnTypeChanged);
  }
}

void FilterWindowOld::OnTypeChanged(const ObjectType* type, bool selected) {
  selected ? AddType(type) : RemoveType(type);
}

void FilterWindowOld::Open() {
  if (!initialized) Initialize();
  animator->OpenWindow();
}

// Choices made while the window is open stay in memory until this call saves them.
void FilterWindowOld::Close() {
  animator->CloseWindow();
  Save();
}

void FilterWindowOld::Save() const {
  // The list is created even when nothing is selected. That makes push_back valid and lets Load
  // see an empty selection rather than a missing one.
  FilterData data{maxRarity, std::vector<std::string>()};
  // The set is ordered by address, so the order of the names can differ between runs. Load doesn't
  // depend on it.
  for (const ObjectType* type : selectedItemTypes) data.typeIds->push_back(type->Name());
  SaveObjectPrefs(saveKey, data);
}

void FilterWindowOld::Load() {
  FilterData data;
  // Without a readable record, the rarity and the selection stay as they were.
  if (!ReadRecord(SaveSystem::Settings().GetString(saveKey), data)) return;
  maxRarity = data.maxRarity;
  if (!data.typeIds) return;
  selectedItemTypes.clear();
  for (const std::string& id : *data.typeIds) {
    // Saved names are matched against the window's ticks. A name that no tick has any more is
    // dropped, and it disappears from the record at the next Save.
    auto tick = std::ranges::find_if(
        ticks, [&id](const auto& each) { return each->ItemType()->Name() == id; });
    if (tick != ticks.end()) AddType((*tick)->ItemType().Get());
  }
}

void FilterSlider::Describe(engine::Description<FilterSlider>& d) {
  d.Needed("Slider", &FilterSlider::Slider)
      .Field("SaveID", &FilterSlider::SaveID)
      .Needed("RaritiesText", &FilterSlider::RaritiesText)
      .Method("OnValueChanged", &FilterSlider::OnValueChanged);
}

void FilterSlider::OnEnable() {
  // Without a saved value the slider starts at its maximum, its most permissive setting.
  const int stored = SaveSystem::Settings().GetInt(SaveID, ToInt(Slider->Max()));
  Slider->SetValueSilently(stored);
  // The slider was set silently, so the handler is called directly to update value and the text.
  OnValueChanged(stored);
}

void FilterSlider::OnDisable() { SaveSystem::Settings().SetInt(SaveID, value); }

void FilterSlider::OnValueChanged(double newValue) {
  value = ToInt(newValue);
  const std::string first = GetOldRarityName(1), last = GetOldRarityName(value);
  // With value 1 both names are equal and the text is that single name. With value 4 it is the
  // names of 1 and 4 joined by a dash.
  RaritiesText->SetText(first == last ? first : first + " - " + last);
}

// The limit itself passes: with value 3, an item of rarity 3 is let through and one of rarity 4
// isn't. A null item is refused.
bool FilterSlider::Filtrate(const Item* item) const {
  return item && item->Rarity()->Value() <= value;
}

void SimpleFilterWindow::Describe(engine::Description<SimpleFilterWindow>& d) {
  d.Needed("itemTypes", &SimpleFilterWindow::itemTypes)
      .Needed("filterSlider", &SimpleFilterWindow::filterSlider);
}

bool SimpleFilterWindow::Filtrate(const Item* item) const {
  // The slider must be asked first: it refuses a null item, so the lambda can dereference the
  // pointer. An empty itemTypes list refuses every item.
  return filterSlider->Filtrate(item) &&
         std::ranges::any_of(itemTypes, [item](const auto& type) { return type->Includes(*item); });
}

void FilterTick::Describe(engine::Description<FilterTick>& d) {
  d.Needed("itemType", &FilterTick::itemType)
      .Needed("ButtonStates", &FilterTick::ButtonStates)
      .Field("SaveID", &FilterTick::SaveID)
      .Method("TickOnClick", &FilterTick::TickOnClick);
}

void FilterTick::OnEnable() {
  // The tick counts as selected until a 0 has been saved for it.
  selected = SaveSystem::Settings().GetInt(SaveID, 1) != 0;
  ButtonStates->Selected(selected);
}

void FilterTick::OnDisable() { SaveSystem::Settings().SetInt(SaveID, selected); }

// Changes only the state in memory and the button's look. OnDisable writes it to the settings.
void FilterTick::TickOnClick() {
  selected = !selected;
  ButtonStates->Selected(selected);
  AudioManager::PlayButtonSound();
}

bool FilterTick::Check(const Item* item) const {
  // The null check comes first because Includes takes a reference.
  return item && selected && itemType->Includes(*item);
}

void FilterGroupOLD::Filter::Describe(engine::Description<Filter>& d) {
  d.Field("enabled", &Filter::enabled).Needed("asset", &Filter::asset);
}

void FilterGroupOLD::FilterData::Describe(engine::Description<FilterData>& d) {
  d.Field("id", &FilterData::id).Field("enabled", &FilterData::enabled);
}

void FilterGroupOLD::FilterGroupData::Describe(engine::Description<FilterGroupData>& d) {
  d.Field("id", &FilterGroupData::id).Field("filtersData", &FilterGroupData::filtersData);
}

void FilterGroupOLD::Describe(engine::Description<FilterGroupOLD>& d) {
  d.Needed("id", &FilterGroupOLD::id).Field("filters", &FilterGroupOLD::filters);
}

bool FilterGroupOLD::Filtrate(const Item& item) const {
  // With no filters, or with all of them disabled, nothing passes. The asset of a disabled filter
  // isn't touched here.
  return std::ranges::any_of(
      filters, [&item](const Filter& each) { return each.enabled && each.asset->Filtrate(&item); });
}

FilterGroupOLD::FilterGroupData FilterGroupOLD::GetData() const {
  FilterGroupData data{id, {}};
  // Disabled filters are included too, in the order of the list, so every entry needs an asset.
  for (const Filter& each : filters) data.filtersData.push_back({each.asset->Id(), each.enabled});
  return data;
}

}  // namespace game
