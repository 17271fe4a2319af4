#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace game {

// Lets the player turn the pages of a list that doesn't fit on one page. The first page has the
// number 1. If the list is empty, the current page is 0.
class PageButtons : public engine::Component {
 public:
  // Sets how many elements the list has, and how many fit on a page. Stays on the current page if
  // it still exists.
  void SetCount(int things, int onPage);
  int CurrentPage() const { return currentPage; }
  // The index of the first element on the current page.
  int First() const { return currentPage > 0 ? (currentPage - 1) * capacity : 0; }

  void ShowPrevious() { Turn(currentPage - 1); }
  void ShowNext() { Turn(currentPage + 1); }
  void ResetPage() { Turn(1); }

  // Raised when ShowPrevious, ShowNext or ResetPage has turned the page, but not when SetCount has.
  engine::Event<> Turned;

  static void Describe(engine::Description<PageButtons>& d);

 private:
  void Turn(int page);
  void SetPage(int page);

  engine::Ref<engine::Button> previousButton;
  engine::Ref<engine::Button> nextButton;
  engine::Ref<engine::Label> pageLabel;
  std::string separator = "/";
  int currentPage = 0;
  int lastPage = 0;
  int capacity = 1;
};

}  // namespace game
