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

// Leads through what doesn't fit on one page. Counts pages from 1; without any, there is page 0 of
// 0.
class PageButtons : public engine::Component {
 public:
  // So many things, and how many of them fit. Stays on its page as far as there is one.
  void SetCount(int things, int onPage);
  int CurrentPage() const { return currentPage; }
  // The number of the first thing on the page.
  int First() const { return currentPage > 0 ? (currentPage - 1) * capacity : 0; }

  void ShowPrevious() { Turn(currentPage - 1); }
  void ShowNext() { Turn(currentPage + 1); }
  void ResetPage() { Turn(1); }

  // Another page is to be shown.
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
