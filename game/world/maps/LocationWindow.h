#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "game/foundation/Class.h"
#include "game/items/ItemAssetInfo.h"
#include "game/presentation/widgets/windows/Window.h"
#include "game/world/locations/LocationAsset.h"

namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace game {

class LocationDifficulty;
class PriceLine;
class TranslationsBook;

// A button for one difficulty of a location. When the player chooses this difficulty, the button is
// drawn in front of the others.
class DifficultyButton : public engine::Component {
 public:
  using OnClickAction = std::function<void(LocationDifficulty&)>;

  void Initialize(LocationDifficulty& difficulty, OnClickAction onClick);
  // Hides the button. Call this if the location has fewer difficulties than there are buttons.
  void Clear();
  void ChangeState(bool isSelected);
  LocationDifficulty* Difficulty() const { return locationDifficulty.Get(); }
  void OnClick();

  static void Describe(engine::Description<DifficultyButton>& d);

 private:
  engine::Ref<engine::Image> image;
  engine::Ref<engine::Label> nameText;
  engine::Ref<engine::Sprite> selectedSprite;
  engine::Ref<engine::Sprite> unselectedSprite;
  // The button is a child of frontParent while its difficulty is chosen, and a child of rearParent
  // at other times. If the new parent is null, the button stays where it is.
  engine::Ref<engine::SceneObject> rearParent;
  engine::Ref<engine::SceneObject> frontParent;
  engine::Ref<LocationDifficulty> locationDifficulty;
  OnClickAction onClickAction;
};

// Shows what it costs to enter a location. Hidden if entering is free.
class EntranceFeePanel : public engine::Component {
 public:
  void Translate(const std::vector<ItemAssetInfo>& fees);

  static void Describe(engine::Description<EntranceFeePanel>& d);

 private:
  engine::Ref<PriceLine> priceLine;
};

// Keeps example items of the loot of each location. Gear has random properties, so new examples
// would look different each time the window opens. New ones are chosen only if the hero's class or
// the location's levels have changed.
class CachedLocationItems {
 public:
  using Items = std::vector<std::shared_ptr<ItemInstance>>;

  const Items& GetPossibleDrops(const LocationAsset& target);

 private:
  struct Found {
    // The levels of the location for which the items were chosen.
    std::optional<Lvls> lvls;
    Items items;
  };

  std::optional<Class> charClass;
  std::map<const LocationAsset*, Found> cachedItems;
};

// Describes a location, lets the player choose its difficulty, and takes the hero there.
class LocationWindow : public Window {
 public:
  // Called with true if the hero travels or is already in the location, with false if the player
  // closes the window.
  using OnCloseAction = std::function<void(bool)>;

  // Opens the window. "from" is the location that the hero comes from, "passage" the id of the
  // passage in the target where the hero arrives; both are optional. The hero enters a peaceful
  // location with a single difficulty at once, without the window.
  void OpenPUW(LocationAsset& target, engine::Ref<LocationAsset> from = {},
               const std::string& passage = "", OnCloseAction onClose = nullptr);
  // Pays the entrance fees and takes the hero to the location. Does nothing if the hero can't pay.
  void OnClick();

  static void Describe(engine::Description<LocationWindow>& d);

 protected:
  void OnClosed() override { CallOnClose(false); }

 private:
  void InitializeDifficulties();
  void SelectDifficulty(LocationDifficulty& difficulty);
  void UpdateDroppedItems();
  void UpdateFeatures();
  // Warns the player if the hero can't come back to the chosen location, or to the one that it is
  // about to leave.
  void UpdateNote();
  std::vector<ItemAssetInfo> GetEntranceFees() const;
  void CallOnClose(bool travels);

  engine::Ref<engine::Label> NameText;
  engine::Ref<engine::Label> TypeAndLvlText;
  engine::Ref<engine::Label> LocationFeaturesText;
  engine::Ref<engine::Label> noteText;
  engine::Ref<TranslationsBook> dropPanel;
  engine::Ref<EntranceFeePanel> entranceFeePanel;
  // One for each difficulty that a location can offer. No location may have more difficulties than
  // there are buttons.
  std::vector<engine::Ref<DifficultyButton>> difficultyButtons;

  engine::Ref<LocationDifficulty> selectedDifficulty;
  engine::Ref<LocationAsset> locationAsset;
  engine::Ref<LocationAsset> locationAssetLoadFrom;
  std::string passageId;
  OnCloseAction onCloseAction;
  CachedLocationItems cachedLocationItems;
};

}  // namespace game
