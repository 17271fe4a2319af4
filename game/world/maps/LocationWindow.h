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

// Offers one difficulty. The chosen one lies in front of the others.
class DifficultyButton : public engine::Component {
 public:
  using OnClickAction = std::function<void(LocationDifficulty&)>;

  void Initialize(LocationDifficulty& difficulty, OnClickAction onClick);
  // Offers nothing.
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
  // Where buttons lie that aren't chosen, and where the chosen one does. None: it stays.
  engine::Ref<engine::SceneObject> rearParent;
  engine::Ref<engine::SceneObject> frontParent;
  engine::Ref<LocationDifficulty> locationDifficulty;
  OnClickAction onClickAction;
};

// What it costs to enter. Gone when that is nothing.
class EntranceFeePanel : public engine::Component {
 public:
  void Translate(const std::vector<ItemAssetInfo>& fees);

  static void Describe(engine::Description<EntranceFeePanel>& d);

 private:
  engine::Ref<PriceLine> priceLine;
};

// What can be found in each location. A piece of gear is the same one whenever one looks, until
// another class asks or the location's levels change.
class CachedLocationItems {
 public:
  using Items = std::vector<std::shared_ptr<ItemInstance>>;

  const Items& GetPossibleDrops(const LocationAsset& target);

 private:
  struct Found {
    std::optional<Lvls> lvls;  // of the location, when one looked
    Items items;
  };

  std::optional<Class> charClass;
  std::map<const LocationAsset*, Found> cachedItems;
};

// Says what awaits the player in a location, lets it choose how hard that is, and travels there.
class LocationWindow : public Window {
 public:
  // Told true when the player travels or is there already, false when it stays.
  using OnCloseAction = std::function<void(bool)>;

  // The location that the player comes from and the passage that it takes, if any. A peaceful place
  // with one difficulty is entered without asking.
  void OpenPUW(LocationAsset& target, engine::Ref<LocationAsset> from = {},
               const std::string& passage = "", OnCloseAction onClose = nullptr);
  // Travels.
  void OnClick();

  static void Describe(engine::Description<LocationWindow>& d);

 protected:
  void OnClosed() override { Tell(false); }

 private:
  void InitializeDifficulties();
  void SelectDifficulty(LocationDifficulty& difficulty);
  void UpdateDroppedItems();
  void UpdateFeatures();
  // What there is no way back to.
  void UpdateNote();
  std::vector<ItemAssetInfo> GetEntranceFees() const;
  void Tell(bool travels);

  engine::Ref<engine::Label> NameText;
  engine::Ref<engine::Label> TypeAndLvlText;
  engine::Ref<engine::Label> LocationFeaturesText;
  engine::Ref<engine::Label> noteText;
  engine::Ref<TranslationsBook> dropPanel;
  engine::Ref<EntranceFeePanel> entranceFeePanel;
  // As many as a location may offer difficulties.
  std::vector<engine::Ref<DifficultyButton>> difficultyButtons;

  engine::Ref<LocationDifficulty> selectedDifficulty;
  engine::Ref<LocationAsset> locationAsset;
  engine::Ref<LocationAsset> locationAssetLoadFrom;
  std::string passageId;
  OnCloseAction onCloseAction;
  CachedLocationItems cachedLocationItems;
};

}  // namespace game
