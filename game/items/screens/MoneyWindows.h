// Windows that show what the player receives, and that move money between bag and storage.
#pragma once

#include <array>

#include "engine/object/Event.h"
#include "game/foundation/CurrencyType.h"
#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class Label;
class Slider;
class TextField;
}  // namespace engine

namespace game {

class Item;
class ItemContainerUI;
class ItemTranslationsPanel;
class Wallet;

// Shows items that came out of a chest or were given as a reward.
class ItemsReceivedWindow : public Window {
 public:
  void Open(std::vector<std::shared_ptr<Item>> items, bool bestFirst);

  engine::Event<Window&> OpenEvent;
  engine::Event<Window&> CloseEvent;

  static void Describe(engine::Description<ItemsReceivedWindow>& d);

 protected:
  void OnOpened() override { OpenEvent(*this); }
  void OnClosed() override { CloseEvent(*this); }

 private:
  engine::Ref<ItemTranslationsPanel> translationsPanel;
};

// Opens the ItemsReceivedWindow when the player receives items. The window can't do that itself,
// because it is inactive until it opens.
class ItemsReceivedCaller : public engine::Component {
 public:
  static void Describe(engine::Description<ItemsReceivedCaller>&) {}

 protected:
  void Awake() override;

 private:
  void OnReceived(const std::vector<std::shared_ptr<Item>>& items, bool bestFirst);
};

// Moves money between two wallets, for example between the wallets of the bag and of a storage.
class CurrencyTransferWindow : public Window {
 public:
  void Open(Wallet& yours, Wallet& others);
  void Apply();

  static void Describe(engine::Description<CurrencyTransferWindow>& d);

 private:
  // How much of one currency each of the two wallets will have. The value of the slider is the
  // amount for the other wallet.
  struct Row {
    CurrencyType currency = CurrencyType::Gold;
    engine::Ref<engine::Slider> slider;
    engine::Ref<engine::TextField> yourField;
    engine::Ref<engine::TextField> otherField;
    double initialValue = 0;  // the value of the slider when the window was opened

    static void Describe(engine::Description<Row>& d);
  };

  void Listen();
  void OnSlid(double);
  void OnTyped(const std::string&);
  int Total(const Row& row) const;
  void ShowFields(const Row& row);
  void TryApply(const Row& row);

  std::vector<Row> rows;
  engine::Ref<Wallet> yourWallet;
  engine::Ref<Wallet> otherWallet;
  bool listens = false;
};

// Opens the CurrencyTransferWindow for the wallets of two containers.
class CurrencyTransferCaller : public engine::Component {
 public:
  void Open();

  static void Describe(engine::Description<CurrencyTransferCaller>& d);

 private:
  engine::Ref<ItemContainerUI> yourContainer;
  engine::Ref<ItemContainerUI> otherContainer;
};

}  // namespace game
