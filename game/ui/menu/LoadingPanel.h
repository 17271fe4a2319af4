#pragma once

#include "engine/object/Component.h"
#include "game/presentation/scenes/SceneLoader.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace game {

// Covers the screen while a scene loads, and shows the progress and a hint.
class LoadingPanel : public engine::Component, public ILoadingPanel {
 public:
  void Open() override;
  void ShowProgress(float share) override;
  void Close() override;

  static void Describe(engine::Description<LoadingPanel>& d);

 private:
  engine::Ref<engine::Image> progressImage;
  engine::Ref<engine::Label> textPer;
  engine::Ref<engine::Label> hintWord;
  engine::Ref<engine::Label> hintText;
};

}  // namespace game
