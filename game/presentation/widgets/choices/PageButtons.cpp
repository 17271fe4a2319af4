/*
 * Keeps a page number within the pages that a list needs, and shows it on a label and two buttons.
 * SetCount and Turn both go through SetPage, which limits the number, but only Turn reports a
 * change.
 */
#include "game/presentation/widgets/choices/PageButtons.h"

#include <algorithm>

#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(PageButtons);

void PageButtons::Describe(engine::Description<PageButtons>& d) {
  d.Needed("previousButton", &PageButtons::previousButton)
      .Needed("nextButton", &PageButtons::nextButton)
      .Needed("pageLabel", &PageButtons::pageLabel)
      .Field("separator", &PageButtons::separator)
      .Method("ShowPrevious", &PageButtons::ShowPrevious)
      .Method("ShowNext", &PageButtons::ShowNext);
}

void PageButtons::SetCount(int things, int onPage) {
  capacity = std::max(onPage, 1);
  // Rounds up, so a partly filled page counts: 11 things with 5 on a page give 15 / 5 = 3 pages,
  // and 0 things give 4 / 5 = 0.
  lastPage = (things + capacity - 1) / capacity;
  SetPage(currentPage);
}

void PageButtons::Turn(int page) {
  const int before = currentPage;
  SetPage(page);
  // Compares after limiting, so ShowNext on the last page raises nothing.
  if (currentPage != before) Turned();
}

void PageButtons::SetPage(int page) {
  // The upper limit is applied last. With an empty list, lastPage 0 therefore wins over the
  // minimum of 1, and both buttons are disabled. Once the list has elements, page 0 becomes page
  // 1.
  currentPage = std::min(std::max(page, 1), lastPage);
  pageLabel->SetText(std::to_string(currentPage) + separator + std::to_string(lastPage));
  previousButton->SetInteractable(currentPage > 1);
  nextButton->SetInteractable(currentPage < lastPage);
}

}  // namespace game
