#pragma once

#include <functional>
#include <optional>

#include "game/people/guides/Guide.h"
#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace game {

// Shows a guide page by page. If a page explains a button, the window shows the icon and the key of
// that button. The player can close the window only on the last page.
class GuideWindow : public Window {
 public:
  void Open(const GuideAsset& asset);
  void Close() override;
  // Calls the function when the player has closed the guide that is open now, or at once if none is
  // open. If the game ends before that, the function isn't called. So use it to remember that the
  // player knows a guide.
  static void WhenRead(std::function<void()> remember);
  void MoveNext();
  void MovePrevious();

  static void Describe(engine::Description<GuideWindow>& d);

 private:
  void ShowPage();
  void ShowControl(const std::string& path);

  engine::Ref<engine::Image> image;
  engine::Ref<engine::Label> headerLabel;
  engine::Ref<engine::Label> textLabel;
  engine::Ref<engine::Label> pagesLabel;
  engine::Ref<engine::SceneObject> nextButton;
  engine::Ref<engine::SceneObject> previousButton;
  engine::Ref<engine::SceneObject> closeButton;
  engine::Ref<engine::SceneObject> control;
  engine::Ref<engine::Image> controlSign;
  engine::Ref<engine::Label> controlKey;
  std::optional<Guide> guide;
  std::function<void()> onRead;
};

}  // namespace game
