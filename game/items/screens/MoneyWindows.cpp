/*
 * Shows received items in one window and moves currencies between two wallets in another. Each
 * window has a caller that gets it from UserInterface and does nothing if there is none. In the
 * transfer window, a row's slider holds the amount for the other wallet, and sliding or typing
 * changes just the widgets. The wallets change when Apply goes through the rows, after which the
 * window closes.
 */
#include "game/items/screens/MoneyWindows.h"

#include <algorithm>

#include "engine/canvas/Slider.h"
#include "engine/canvas/TextField.h"
#include "engine/content/Describe.h"
#include "game/core/GlobalEvents.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/Texts.h"
#include "game/items/Item.h"
#include "game/items/ItemAssetInfo.h"
#include "game/items/containers/ItemSorting.h"
#include "game/items/screens/ItemContainerUI.h"
#include "game/items/screens/ItemTranslation.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/presentation/widgets/windows/UserInterface.h"

namespace game {

ENGINE_CLASS(ItemsReceivedWindow);
ENGINE_CLASS(ItemsReceivedCaller);
ENGINE_CLASS(CurrencyTransferWindow);
ENGINE_CLASS(CurrencyTransferCaller);

void ItemsReceivedWindow::Describe(engine::Description<ItemsReceivedWindow>& d) {
  d.Base<Window>().Needed("translationsPanel", &ItemsReceivedWindow::translationsPanel);
}

void ItemsReceivedWindow::Open(std::vector<std::shared_ptr<Item>> items, bool bestFirst) {
  if (bestFirst) {
    items = SortByRarity(std::move(items));
    // The partition is stable, so unique items come first and both groups keep their order by
    // rarity.
    std::ranges::stable_partition(
        items, [](const auto& item) { return *item->Subrarity() == Subrarity::Unique; });
  }
  translationsPanel->SetTranslation(ItemTranslationsPanel::Shown(items.begin(), items.end()));
  if (const auto& audio = AudioManager::Instance()) AudioManager::PlayOneShot(audio->Pay);
  Window::Open();
}

void ItemsReceivedCaller::Awake() {
  GlobalEvents::ItemsReceivedEvent.Add(this, &ItemsReceivedCaller::OnReceived);
}

void ItemsReceivedCaller::OnReceived(const std::vector<std::shared_ptr<Item>>& items,
                                     bool bestFirst) {
  auto* window = UserInterface::GetWindow<ItemsReceivedWindow>();
  // Open works on its own copy, so sorting there leaves the list of the event unchanged.
  if (window && !items.empty()) window->Open(items, bestFirst);
}

void CurrencyTransferWindow::Row::Describe(engine::Description<Row>& d) {
  d.Field("currency", &Row::currency)
      .Needed("slider", &Row::slider)
      .Needed("yourField", &Row::yourField)
      .Needed("otherField", &Row::otherField);
}

void CurrencyTransferWindow::Describe(engine::Description<CurrencyTransferWindow>& d) {
  d.Base<Window>()
      .Needed("rows", &CurrencyTransferWindow::rows)
      .Method("Apply", &CurrencyTransferWindow::Apply);
}

void CurrencyTransferWindow::Listen() {
  // Open calls this each time, but adding the handlers again would run them several times for one
  // change.
  if (std::exchange(listens, true)) return;
  for (const Row& row : rows) {
    row.slider->Changed.Add(this, &CurrencyTransferWindow::OnSlid);
    row.yourField->Changed.Add(this, &CurrencyTransferWindow::OnTyped);
    row.otherField->Changed.Add(this, &CurrencyTransferWindow::OnTyped);
  }
}

// Adds as double, because the sum of two int balances can overflow an int.
int CurrencyTransferWindow::Total(const Row& row) const {
  return ToInt(static_cast<double>(yourWallet->GetCurrency(row.currency)) +
               otherWallet->GetCurrency(row.currency));
}

void CurrencyTransferWindow::Open(Wallet& yours, Wallet& others) {
  Listen();
  // The wallets must be set before the loop, because Total and ShowFields read them.
  yourWallet = &yours;
  otherWallet = &others;
  for (Row& row : rows) {
    row.slider->SetRange(0, Total(row));
    row.slider->SetValueSilently(otherWallet->GetCurrency(row.currency));
    // Read back from the slider, not from the wallet, because TryApply compares it with the slider
    // and the two can differ.
    row.initialValue = row.slider->Value();
    ShowFields(row);
  }
  Window::Open();
}

// Derives both amounts from the slider, so that they add up to the total: with a total of 900 and
// the slider at 400, the fields show 400 and 500.
void CurrencyTransferWindow::ShowFields(const Row& row) {
  const int others = ToInt(row.slider->Value());
  row.otherField->SetTextSilently(NumberToStringWithSpaces(others));
  row.yourField->SetTextSilently(NumberToStringWithSpaces(Total(row) - others));
}

void CurrencyTransferWindow::OnSlid(double) {
  for (const Row& row : rows) ShowFields(row);
}

// Ignores a text that isn't a plain number, because the player is still typing.
void CurrencyTransferWindow::OnTyped(const std::string&) {
  for (const Row& row : rows) {
    // The event passes just a text, so the focus has to tell which field the player is typing in.
    const bool isYours = row.yourField->IsFocused();
    if (!isYours && !row.otherField->IsFocused()) continue;
    engine::TextField& typed = isYours ? *row.yourField : *row.otherField;
    engine::TextField& opposite = isYours ? *row.otherField : *row.yourField;
    // Remove the non-breaking spaces that the window itself puts between the thousands.
    const std::string number = Replace(typed.Text(), "\u00a0", "");
    // The test for an empty text is needed because all_of accepts it and std::stod would throw.
    const bool isNumber =
        !number.empty() && std::ranges::all_of(number, [](char c) { return c >= '0' && c <= '9'; });
    if (!isNumber) continue;
    // With a total of 500, typing 700 into yourField gives 500. That field is corrected to 500,
    // while otherField and the slider go to 0.
    const int total = Total(row);
    // If the number has more digits than an int can have, use the total instead.
    const int wanted = number.size() > 10 ? total : std::clamp(ToInt(std::stod(number)), 0, total);
    if (std::to_string(wanted) != typed.Text()) typed.SetTextSilently(std::to_string(wanted));
    opposite.SetTextSilently(std::to_string(total - wanted));
    row.slider->SetValueSilently(isYours ? total - wanted : wanted);
  }
}

void CurrencyTransferWindow::Apply() {
  if (!yourWallet || !otherWallet) return Close();
  for (const Row& row : rows) TryApply(row);
  Close();
}

void CurrencyTransferWindow::TryApply(const Row& row) {
  // Do nothing unless the player has moved the slider. The slider shows a negative balance as 0.
  // Without this test, confirming the window unchanged would pay the debt.
  if (row.slider->Value() == row.initialValue) return;
  // Reads the balance again, because it may have changed since the window was opened. If the
  // slider is at 400 and the other wallet has 100, more is 300 and yourWallet pays. With the
  // slider at 40, more is -60 and otherWallet pays.
  const int others = otherWallet->GetCurrency(row.currency);
  const int more = ToInt(row.slider->Value()) - others;
  Wallet& from = more > 0 ? *yourWallet : *otherWallet;
  Wallet& to = more > 0 ? *otherWallet : *yourWallet;
  // Don't move more than the other wallet can hold: the rest would be lost.
  const int room = GetCurrencyCap(row.currency) - to.GetCurrency(row.currency);
  // If more is 300 but there is room for 120, then 120 moves and 180 stays with the payer.
  const int moved = std::min(std::abs(more), room);
  // The removal comes first, so that a refused one adds no money to the other wallet.
  if (moved > 0 && from.TryRemoveCurrency(row.currency, moved)) {
    to.AddCurrency(row.currency, moved);
  }
}

void CurrencyTransferCaller::Describe(engine::Description<CurrencyTransferCaller>& d) {
  d.Needed("yourContainer", &CurrencyTransferCaller::yourContainer)
      .Needed("otherContainer", &CurrencyTransferCaller::otherContainer)
      .Method("Open", &CurrencyTransferCaller::Open);
}

void CurrencyTransferCaller::Open() {
  auto* window = UserInterface::GetWindow<CurrencyTransferWindow>();
  ItemContainer *yours = yourContainer->Container(), *others = otherContainer->Container();
  if (window && yours && others) window->Open(yours->Wallet(), others->Wallet());
}

}  // namespace game
