/*
 * Fills the window that describes a location, and starts the journey there. OpenPUW stores the
 * target and the callback, then fills in texts, buttons and loot. The selected difficulty is
 * shared state: SelectDifficulty sets it and refreshes the features and fees, and OnClick reads it
 * to check the fees and load the location. The fees are paid on arrival, not on the click. The
 * close callback is taken out of its member before it is called or handed on, so one opening can't
 * call it twice.
 */
#include "game/world/maps/LocationWindow.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/foundation/Numbers.h"
#include "game/items/ItemAsset.h"
#include "game/items/ItemInstance.h"
#include "game/items/screens/PriceLine.h"
#include "game/items/screens/TranslationsBook.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/world/interaction/Payment.h"
#include "game/world/locations/LocationDifficulty.h"
#include "game/world/locations/LocationManager.h"

namespace game {

ENGINE_CLASS(DifficultyButton);
ENGINE_CLASS(EntranceFeePanel);
ENGINE_CLASS(LocationWindow);

void DifficultyButton::Initialize(LocationDifficulty& difficulty, OnClickAction onClick) {
  locationDifficulty = &difficulty;
  onClickAction = std::move(onClick);
  // ChangeState reads locationDifficulty, so the difficulty must be set first.
  ChangeState(false);
  Object().SetActive(true);
}

void DifficultyButton::Clear() {
  // SelectDifficulty skips buttons whose difficulty is null. ChangeState would dereference it.
  locationDifficulty = nullptr;
  Object().SetActive(false);
}

void DifficultyButton::ChangeState(bool isSelected) {
  // The text key is the name plus a suffix: a difficulty named "X" is looked up as
  // "X(Difficulty)".
  std::string name = Localize(locationDifficulty->Name() + "(Difficulty)");
  nameText->SetText(isSelected ? name : "     " + name);
  image->SetSprite(isSelected ? selectedSprite : unselectedSprite);
  engine::SceneObject* parent = (isSelected ? frontParent : rearParent).Get();
  if (parent && Object().Parent() != parent) Object().SetParent(parent);
}

void DifficultyButton::OnClick() {
  AudioManager::PlaySound("Button");
  onClickAction(*locationDifficulty);
}

void DifficultyButton::Describe(engine::Description<DifficultyButton>& d) {
  d.Needed("image", &DifficultyButton::image)
      .Needed("nameText", &DifficultyButton::nameText)
      .Field("selectedSprite", &DifficultyButton::selectedSprite)
      .Field("unselectedSprite", &DifficultyButton::unselectedSprite)
      .Field("rearParent", &DifficultyButton::rearParent)
      .Field("frontParent", &DifficultyButton::frontParent)
      .Method("OnClick", &DifficultyButton::OnClick);
}

void EntranceFeePanel::Describe(engine::Description<EntranceFeePanel>& d) {
  d.Needed("priceLine", &EntranceFeePanel::priceLine);
}

void EntranceFeePanel::Translate(const std::vector<ItemAssetInfo>& fees) {
  constexpr engine::Color yellow{1, 0.92156863f, 0.015686275f},
      grey{0.7254902f, 0.772549f, 0.8941177f};
  Object().SetActive(!fees.empty());
  priceLine->Clear();
  for (const ItemAssetInfo& fee : fees) {
    // Comparing addresses finds the first fee even if two fees have equal contents. Three fees
    // thus get two separators. The underscore has zero alpha, so it only adds space after the
    // comma.
    if (&fee != &fees.front()) priceLine->AddText(",<alpha=#00>_<alpha=#FF>", grey);
    priceLine->AddText(NumberToStringWithSpaces(fee.Amount()), yellow);
    priceLine->AddImage(fee.Asset()->Icon());
  }
}

void LocationWindow::OpenPUW(LocationAsset& target, engine::Ref<LocationAsset> from,
                             const std::string& passage, OnCloseAction onClose) {
  // The methods called below read these members, so they must be set before anything is filled in.
  locationAsset = &target;
  locationAssetLoadFrom = from;
  passageId = passage;
  onCloseAction = std::move(onClose);

  NameText->SetText(Localize(target.Name()));
  std::string type = Localize(target.Type());
  if (target.Type() != LocationType::PeacefulArea) {
    type +=
        " / " + Localize("EnemiesLvl") + ": <color=white>" + target.Lvls().ToString() + "</color>";
  }
  TypeAndLvlText->SetText(type);
  InitializeDifficulties();
  UpdateDroppedItems();
  UpdateNote();

  const Location* current = LocationManager::Instance()->CurrentLocation();
  // The hero is already there, so report success without loading, paying or showing the window.
  if (current && &current->Asset() == &target) return CallOnClose(true);
  // Going through OnClick keeps the check and payment of entrance fees for this shortcut too.
  if (target.Type() == LocationType::PeacefulArea && target.Difficulties().size() == 1) {
    SelectDifficulty(*target.Difficulties()[0]);
    return OnClick();
  }
  Open();
}

void LocationWindow::InitializeDifficulties() {
  std::vector<engine::Ref<LocationDifficulty>> offered = locationAsset->Difficulties();
  const Location* current = LocationManager::Instance()->CurrentLocation();
  // A dependent location takes over the difficulty of the current one, so the player gets a single
  // choice. Without a current location, its own list is offered.
  if (locationAsset->LocationDifficultyType() == LocationDifficultyType::Dependent && current) {
    offered = {&current->Difficulty()};
  }
  // With two difficulties and three buttons, buttons 0 and 1 are set up and button 2 is hidden.
  for (std::size_t i = 0; i < difficultyButtons.size(); ++i) {
    if (i < offered.size()) {
      difficultyButtons[i]->Initialize(
          *offered[i], [this](LocationDifficulty& difficulty) { SelectDifficulty(difficulty); });
    } else {
      difficultyButtons[i]->Clear();
    }
  }
  // Start with the difficulty remembered for this location, if it is still on offer, otherwise
  // with the first one. The list must not be empty, or at(0) throws. This comes after the loop
  // because Initialize sets each button to unselected.
  engine::Ref last = &LocationManager::Instance()->GetLocationLastDifficulty(*locationAsset);
  bool isOffered = std::ranges::find(offered, last) != offered.end();
  SelectDifficulty(isOffered ? *last : *offered.at(0));
}

void LocationWindow::SelectDifficulty(LocationDifficulty& difficulty) {
  // UpdateFeatures and GetEntranceFees both read this member, so it has to change before they run.
  selectedDifficulty = &difficulty;
  for (const auto& button : difficultyButtons) {
    if (button->Difficulty()) button->ChangeState(button->Difficulty() == &difficulty);
  }
  UpdateFeatures();
  entranceFeePanel->Translate(GetEntranceFees());
}

const CachedLocationItems::Items& CachedLocationItems::GetPossibleDrops(
    const LocationAsset& target) {
  const Player& player = *Player::Current();
  // charClass starts empty, so the first call always counts as a change and clears a map that is
  // still empty. Later, one change of class drops the items of all locations.
  if (std::exchange(charClass, player.Class()) != player.Class()) cachedItems.clear();
  // Creates an entry without levels for a location seen for the first time. Its empty lvls differ
  // from the target's, so the items are chosen below. The returned reference points into this
  // entry and is valid only until the cache is next cleared or the items are chosen anew.
  Found& found = cachedItems[&target];
  // Choose the example items again when the location's levels have changed. Items of locations that
  // a MapItem has created are never cached: after such a location is destroyed, another may have
  // the same address.
  if (std::exchange(found.lvls, target.Lvls()) != target.Lvls() || target.IsMadeForOneVisit()) {
    found.items.clear();
    for (const ItemAssetInfo& info : BestFirst(target.GetDropsForUIFor(player))) {
      found.items.push_back(info.GetExample());
    }
  }
  return found.items;
}

void LocationWindow::UpdateDroppedItems() {
  const auto& drops = cachedLocationItems.GetPossibleDrops(*locationAsset);
  dropPanel->Translate({drops.begin(), drops.end()});
  dropPanel->ResetPage();
}

std::vector<ItemAssetInfo> LocationWindow::GetEntranceFees() const {
  if (locationAsset->LocationDifficultyType() == LocationDifficultyType::Dependent) return {};
  // Going back costs nothing, whatever the location or the difficulty would charge.
  if (LocationManager::Instance()->LeadsBack(*locationAsset, *selectedDifficulty)) return {};
  auto fees = locationAsset->GetEntranceFees(*selectedDifficulty);
  // The difficulty can add its own fee to those of the location. A default value means that it has
  // none.
  const ItemAssetInfo ofDifficulty = selectedDifficulty->EntranceFee();
  if (!ofDifficulty.IsDefault()) fees.push_back(ofDifficulty);
  return fees;
}

void LocationWindow::UpdateFeatures() {
  std::string lines;
  for (const LocationFeature& feature : selectedDifficulty->Features()) {
    // Features that add 0 are left out. If none remain, the text says that nothing is unusual, and
    // it is centred instead of aligned left like a list.
    if (feature.AddPer() == 0) continue;
    if (!lines.empty()) lines += ";\n";
    lines += "- " + feature.ToString();
  }
  const bool isUsual = lines.empty();
  LocationFeaturesText->SetText(isUsual ? Localize("NothingUnusual") : lines);
  LocationFeaturesText->SetAlign(isUsual ? engine::TextAlign::Center : engine::TextAlign::Left);
}

void LocationWindow::UpdateNote() {
  std::string note;
  if (locationAsset->IsMadeForOneVisit()) note = Localize("LastsOneVisit");
  // Warn the player if the current location exists for one visit only: the hero can't come back to
  // it. This warning replaces the note about the chosen location.
  if (LocationManager::Instance()->IsHereOnlyOnce()) note = Localize("LostWhenLeft");
  noteText->SetText(note);
}

void LocationWindow::OnClick() {
  // Worked out once and copied into the callback, so the fees checked here are the same ones that
  // are charged on arrival, when the hero's location has changed.
  const auto fees = GetEntranceFees();
  if (!CanPay(*Player::Current(), fees)) return;
  LocationLoadData loadData;
  // Taken only after CanPay has succeeded, so a click without enough money leaves the callback in
  // place for when the window closes. Once it is moved out, CallOnClose finds nothing to call, and
  // the only report is true on arrival.
  loadData.OnArrival = [fees, onClose = std::exchange(onCloseAction, nullptr)] {
    TryPay(*Player::Current(), fees);
    if (onClose) onClose(true);
  };
  loadData.SelectedDifficulty = selectedDifficulty;
  loadData.LocationLoadFrom = locationAssetLoadFrom;
  loadData.PassageId = passageId;
  LocationManager& manager = *LocationManager::Instance();
  // Remembered so that InitializeDifficulties preselects this difficulty the next time.
  manager.SetLocationLastDifficulty(*locationAsset, *selectedDifficulty);
  manager.LoadLocationAsync(*locationAsset, loadData);
  Object().SetActive(false);
  AudioManager::PlaySound("Button");
}

void LocationWindow::CallOnClose(bool travels) {
  // The member is emptied before the call, so a callback that opens the window again can store a
  // new callback without losing it.
  if (auto onClose = std::exchange(onCloseAction, nullptr)) onClose(travels);
}

void LocationWindow::Describe(engine::Description<LocationWindow>& d) {
  d.Base<Window>()
      .Needed("NameText", &LocationWindow::NameText)
      .Needed("TypeAndLvlText", &LocationWindow::TypeAndLvlText)
      .Needed("LocationFeaturesText", &LocationWindow::LocationFeaturesText)
      .Needed("noteText", &LocationWindow::noteText)
      .Needed("dropPanel", &LocationWindow::dropPanel)
      .Needed("entranceFeePanel", &LocationWindow::entranceFeePanel)
      .Field("difficultyButtons", &LocationWindow::difficultyButtons)
      .Method("OnClick", &LocationWindow::OnClick);
}

}  // namespace game
