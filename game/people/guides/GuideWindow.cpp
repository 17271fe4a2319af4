#include "game/people/guides/GuideWindow.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/picture/Sprite.h"
#include "game/foundation/Texts.h"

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
      .Method("MoveNext", &GuideWindow::MoveNext)
      .Method("MovePrevious", &GuideWindow::MovePrevious);
}

void GuideWindow::Open(const GuideAsset& asset) {
  guide.emplace(asset);
  ShowPage();
  Window::Open();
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
  pagesLabel->SetText(Format("{0}/{1}", guide->CurrentIndex() + 1, guide->Length()));
  pagesLabel->Object().SetActive(guide->Length() > 1);
  previousButton->SetActive(!guide->AtStart());
  nextButton->SetActive(!guide->AtEnd());
  closeButton->SetActive(guide->AtEnd());
}

}  // namespace game
