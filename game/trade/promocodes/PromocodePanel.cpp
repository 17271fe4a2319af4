/*
 * Sends a typed promo code to the handler and tells the player what came back. The input window's
 * event starts a coroutine that shows a wait window while the handler works, and the answer then
 * decides which popups open. Initialize has to supply the player before a code is applied, because
 * the request dereferences it.
 */
#include "game/trade/promocodes/PromocodePanel.h"

#include "engine/content/Describe.h"
#include "engine/object/Log.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/items/screens/MoneyWindows.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/InputWindow.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/presentation/widgets/windows/WaitWindow.h"
#include "game/trade/promocodes/PromocodeHandler.h"

namespace game {

ENGINE_CLASS(PromocodePanel);

namespace {

// heading is a localization key, but description is text ready to show, since a message from the
// answer is passed on as it is.
void Say(const char* heading, const std::string& description, PopupWindow::Callback after) {
  UserInterface::GenericWindows().GetDefaultWindow().Open(Localize(heading), description,
                                                          Localize("Okay"), {}, std::move(after));
}

}  // namespace

void PromocodePanel::Describe(engine::Description<PromocodePanel>& d) {
  d.Needed("promocodeHandler", &PromocodePanel::promocodeHandler)
      .Needed("inputWindow", &PromocodePanel::inputWindow)
      .Method("OpenNoInternetErrorWindow", &PromocodePanel::OpenNoInternetErrorWindow);
}

void PromocodePanel::Awake() { inputWindow->ApplyEvent.Add(this, &PromocodePanel::OnApply); }

// Takes self as a Ref and code by value: both live in the coroutine's frame, so they stay valid
// while it is suspended, after OnApply has returned.
engine::Task<> PromocodePanel::Apply(engine::Ref<PromocodePanel> self, std::string code) {
  auto* wait = UserInterface::GetWindow<WaitWindow>();
  wait->Open();
  ApplyCallback answer;
  bool failed = false;
  try {
    answer = co_await self->promocodeHandler->Apply(*self->player, code);
  } catch (const std::exception& error) {
    engine::LogError(error.what());
    failed = true;
  }
  // The panel can be gone by the time the answer comes, so test self before touching its members.
  if (!self) co_return;
  wait->Close();
  failed ? self->OpenNoInternetErrorWindow() : self->Tell(answer);
}

void PromocodePanel::Tell(const ApplyCallback& answer) const {
  const engine::Action typeAgain(inputWindow.Get(), &InputWindow::Focus);
  if (answer.Result == ApplyResult::Wrong) {
    Say("CodeIsWrong", Localize("PromocodeWrongTryAgain"), typeAgain);
  } else if (answer.Result == ApplyResult::Used) {
    Say("CodeWasUsed", Localize("YouCanUseCodeOnce"), typeAgain);
  }
  if (answer.HasMessage()) Say("Info", answer.Message, typeAgain);
  if (answer.HasItems()) {
    UserInterface::GetWindow<ItemsReceivedWindow>()->Open(answer.ReceivedItems, false);
  }
}

void PromocodePanel::OpenNoInternetErrorWindow() {
  // Unlike Tell, which returns the focus for another try, this closes the input window.
  const engine::Action close(inputWindow.Get(), &InputWindow::Close);
  Say("Error", Localize("CheckInternetConnection"), close);
}

}  // namespace game
