// The windows in which a player makes a new hero: choose a class, read about it, and enter a name.
// Then the game starts.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/core/Localization.h"
#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace game {

class CharacterConfig;
class HeroPicture;
class MainPanel;
class NameCreation;

// Despite its name, not a window, but a tile that the player taps to choose a class.
class CharCreationWindow : public engine::Component, public ILocalizable {
 public:
  void Initialize(const CharacterConfig& config, std::function<void()> callback);
  void Click();
  void Localize() override;

  static void Describe(engine::Description<CharCreationWindow>& d);

 private:
  engine::Ref<engine::Image> iconImage;
  engine::Ref<engine::Label> classText;
  engine::Ref<HeroPicture> picture;  // optional
  engine::Ref<const CharacterConfig> characterConfig;
  std::function<void()> onClick;
};

class CharDescriptionWindow : public Window {
 public:
  // Describes a class. onChoose is called when the player chooses it.
  void Open(const CharacterConfig& config, std::function<void()> onChoose);
  void Choose();

  static void Describe(engine::Description<CharDescriptionWindow>& d);

 private:
  engine::Ref<CharCreationWindow> charCreationWindow;  // shows the class, but can't be clicked here
  engine::Ref<engine::Label> charDescriptionText;
  std::function<void()> onChoose;
};

class CharCreationPanel : public Window {
 public:
  void CreateChar(const CharacterConfig& config, const std::string& name);

  static void Describe(engine::Description<CharCreationPanel>& d);

 private:
  struct Pair {
    engine::Ref<CharCreationWindow> tile;
    engine::Ref<CharacterConfig> config;
    static void Describe(engine::Description<Pair>& d);
  };

  void OnOpened() override;
  void ShowDescription(const CharacterConfig& config);
  void AskForName(const CharacterConfig& config);

  engine::Ref<MainPanel> menuUI;
  engine::Ref<CharDescriptionWindow> characterDescriptionWindow;
  engine::Ref<NameCreation> nameCreation;
  std::vector<Pair> pairs;
};

}  // namespace game
