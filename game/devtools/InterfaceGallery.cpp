/*
 * Connects sample content with the widgets named in the content file. Start fills the tabs and
 * buttons once. After that, control comes in through the methods registered in Describe or through
 * callbacks: confirming the question in Ask leads to Tell, and a name entered in the input window
 * leads to Greet. The items to choose from live in a container that the gallery owns, because the
 * selector window's callback keeps using it after ChooseItems has returned.
 */
#include "game/devtools/InterfaceGallery.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Camera.h"
#include "game/core/Localization.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Delays.h"
#include "game/foundation/GameTime.h"
#include "game/items/Item.h"
#include "game/items/ItemInstance.h"
#include "game/items/containers/IItemContainer.h"
#include "game/items/screens/ItemSelector.h"
#include "game/presentation/texts/FloatingText.h"
#include "game/presentation/widgets/choices/RadioPanel.h"
#include "game/presentation/widgets/choices/TabsPanel.h"
#include "game/presentation/widgets/panels/UIVisuals.h"
#include "game/presentation/widgets/windows/ButtonsBlock.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/InputWindow.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/presentation/widgets/windows/WaitWindow.h"

namespace game {

ENGINE_CLASS(InterfaceGallery);

namespace {

// Holds sample items in memory only. The items are created once, in the constructor, and GetItems
// returns a copy of the list, so a caller can go through it while Take removes something.
class Goods : public IItemContainer, public engine::Tracked {
 public:
  explicit Goods(const std::vector<ItemAssetInfo>& infos) {
    for (const ItemAssetInfo& info : infos) items.push_back(info.GetItemInstance());
  }
  std::vector<std::shared_ptr<Item>> GetItems() const override { return items; }
  void Take(const std::shared_ptr<Item>& item) {
    // Compares pointers, not contents: of two items made from equal entries, only the chosen one
    // goes. The event fires even if nothing was removed.
    std::erase(items, item);
    ChangedEvent();
  }

 private:
  std::vector<std::shared_ptr<Item>> items;
};

}  // namespace

// Both are defined here because destroying the member "offered" needs the complete type
// IItemContainer, which the header only declares.
InterfaceGallery::InterfaceGallery() = default;
InterfaceGallery::~InterfaceGallery() = default;

void InterfaceGallery::Describe(engine::Description<InterfaceGallery>& d) {
  d.Needed("tabs", &InterfaceGallery::tabs)
      .Needed("buttons", &InterfaceGallery::buttons)
      .Needed("choice", &InterfaceGallery::choice)
      .Needed("nameWindow", &InterfaceGallery::nameWindow)
      .Needed("selectorWindow", &InterfaceGallery::selectorWindow)
      .Field("goods", &InterfaceGallery::goods)
      .Method("ChooseItems", &InterfaceGallery::ChooseItems)
      .Method("Ask", &InterfaceGallery::Ask)
      .Method("Tell", &InterfaceGallery::Tell)
      .Method("WaitAWhile", &InterfaceGallery::WaitAWhile)
      .Method("ShowTexts", &InterfaceGallery::ShowTexts)
      .Method("SetPaused", &InterfaceGallery::SetPaused);
}

void InterfaceGallery::Start() {
  InterfaceMethods().HideGameUI();
  tabs->SetTranslation({{"Gear", [] {}}, {"Potions", [] {}}, {"Runes", [] {}}, {"Quest", [] {}}});
  // The tabs have to exist before the first one can be selected.
  tabs->TrySelectFirstTab();
  buttons->AddButton("Equip", [] {});
  buttons->AddButton("Sell", [this] { Ask(); });
  buttons->AddButton(
      "Forge", [] {}, false);
  choice->Select(0);
  nameWindow->ApplyEvent.Add(this, &InterfaceGallery::Greet);
}

void InterfaceGallery::Ask() {
  UserInterface::GenericWindows().GetDefaultWindow().Open(
      "Sell potions?", "You get 42 gold for seven healing potions. They can't be bought back.",
      "Sell for 42", [this] { Tell(); });
}

void InterfaceGallery::Tell() {
  UserInterface::GenericWindows().GetDefaultWindow().Open(
      Localize("Hint"), "A shield blocks only what comes from the front.", Localize("Okay"));
}

void InterfaceGallery::WaitAWhile() {
  UserInterface::GetWindow<WaitWindow>()->Open();
  // Unscaled time lets the wait window close after a second even while SetPaused holds the game.
  // The callback looks the window up again instead of keeping a pointer to it.
  WaitForUnscaled(*this, 1, [] { UserInterface::GetWindow<WaitWindow>()->Close(); });
}

void InterfaceGallery::ChooseItems() {
  // Each call offers the full list of goods again, whatever was taken before. The plain pointer is
  // fetched before the move, since "offered" knows the container only as IItemContainer, which
  // hides Take. A local container would be gone by the time the player picks an item.
  auto shown = std::make_unique<Goods>(goods);
  Goods* all = shown.get();
  offered = std::move(shown);
  selectorWindow->Open(
      *all, [all](const std::shared_ptr<Item>& item) { all->Take(item); },
      [](const Item& item) {
        return "Take for " + std::to_string(item.GetPrice(CurrencyType::Gold));
      });
}

void InterfaceGallery::ShowTexts() {
  // Needs a main camera. The offsets of 70 and 30 keep the three texts apart.
  engine::Vector2 middle = engine::Camera::Main()->View().Center();
  PopupTextPooler::SpawnFloatingSpriteText("-1 482", {1, 0.84f, 0.37f}, middle);
  PopupTextPooler::SpawnFloatingSpriteText("Evaded", {0.6f, 0.6f, 0},
                                           middle + engine::Vector2{70, 0});
  PopupTextPooler::SpawnFloatingMeshText("Oak bow found", {0.56f, 0.83f, 0.42f},
                                         middle + engine::Vector2{0, 30});
}

// The gallery passes itself as the one who pauses, so Pause and Unpause must get the same object.
// OnDisable calls this with false, so Unpause can also come without an earlier Pause.
void InterfaceGallery::SetPaused(bool paused) {
  if (paused) {
    GameTime::Pause(this);
  } else {
    GameTime::Unpause(this);
  }
}

void InterfaceGallery::Greet(const std::string& name) {
  nameWindow->Close();
  UserInterface::GenericWindows().GetDefaultWindow().Open(
      Localize("Hint"), "Welcome, " + name + "!", Localize("Okay"));
}

}  // namespace game
