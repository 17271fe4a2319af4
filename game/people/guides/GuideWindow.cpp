/*
 * Shows one guide at a time and lets the player turn its pages. The position lives in the guide
 * member: Open creates it, MoveNext and MovePrevious change it, and ShowPage redraws the whole
 * window from it. Open has to come before the other two, since they use the guide without checking
 * that there is one.
 */
#include "game/people/guides/GuideWindow.h"

#include <utility>

#include "engine/canvas/Hotkey.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/device/Window.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "game/core/Localization.h"
#include "game/foundation/Texts.h"
#include "game/presentation/widgets/windows/UserInterface.h"

namespace game {

ENGINE_CLASS(GuideWindow);

void GuideWindow::Describe(engine::Description<GuideWindow>& d) {
  d.Base<Window>()
      .Needed("image", &GuideWindow::image)
      .Needed("headerLabel", &GuideWindow::headerLabel)
      .Needed("textLabel", &GuideWindow::textLabel)
      .Needed("pagesLabel", &GuideWindow::pagesLabel)
      .Needed("nextButton", &GuideWindow::nextButton)
      .Needed("previousButton", &GuideWindow::previousButton)
      .Needed("closeButton", &GuideWindow::closeButton)
      .Needed("control", &GuideWindow::control)
      .Needed("controlSign", &GuideWindow::controlSign)
      .Needed("controlKey", &GuideWindow::controlKey)
      .Method("MoveNext", &GuideWindow::MoveNext)
      .Method("MovePrevious", &GuideWindow::MovePrevious);
}

void GuideWindow::Open(const GuideAsset& asset) {
  // Replaces an earlier guide together with its position. The page is filled in before the window
  // opens, so the old page isn't seen.
  guide.emplace(asset);
  ShowPage();
  Window::Open();
}

void GuideWindow::Close() {
  // The function is taken out of onRead before it runs, so closing the window again can't run it
  // twice.
  if (auto remember = std::exchange(onRead, nullptr)) remember();
  Window::Close();
}

void GuideWindow::WhenRead(std::function<void()> remember) {
  auto* window = UserInterface::GetWindow<GuideWindow>();
  if (!window || !window->IsOpen()) return remember();
  window->onRead = std::move(remember);
}

void GuideWindow::MoveNext() {
  if (guide->IncreaseIndex()) ShowPage();
}

void GuideWindow::MovePrevious() {
  if (guide->DecreaseIndex()) ShowPage();
}

void GuideWindow::ShowPage() {
  const GuidePage& page = guide->Current();
  image->SetSprite(page.sprite);
  headerLabel->SetText(page.Header());
  textLabel->SetText(page.Text());
  ShowControl(page.control);
  // The index counts from zero, so the first of three pages reads "1/3". A guide with a single
  // page shows no number.
  pagesLabel->SetText(Format("{0}/{1}", guide->CurrentIndex() + 1, guide->Length()));
  pagesLabel->Object().SetActive(guide->Length() > 1);
  previousButton->SetActive(!guide->AtStart());
  // Exactly one of these two buttons is active: the close button takes the place of the next
  // button on the last page.
  nextButton->SetActive(!guide->AtEnd());
  closeButton->SetActive(guide->AtEnd());
}

void GuideWindow::ShowControl(const std::string& path) {
  // The path is looked up from the parent of this window. An empty path, a missing parent or an
  // unknown button all end with the control hidden.
  const auto* hud = Object().Parent();
  const engine::SceneObject* button = hud && !path.empty() ? hud->Find(path) : nullptr;
  // The button may be hidden. For example, there is no jump button if the player steers with the
  // on-screen stick.
  const bool isThere = button && button->ActiveSelf();
  control->SetActive(isThere);
  if (!isThere) return;
  const engine::SceneObject* sign = button->Find("Sign");
  if (!sign) sign = button->Find("Icon");
  const auto* picture = sign ? sign->Get<engine::Image>() : nullptr;
  controlSign->Object().Parent()->SetActive(picture != nullptr);
  if (picture) controlSign->SetSprite(picture->Sprite());
  const auto* keys = button->Get<engine::Hotkey>();
  // Only the first key of the button is shown. The text is set to empty if there is none, or the
  // key of an earlier page would remain.
  controlKey->SetText(
      keys && !keys->keys.empty() ? Localize(engine::Window::SignOf(keys->keys.front().key)) : "");
}

}  // namespace game
