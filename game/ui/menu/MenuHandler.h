#pragma once

#include "engine/object/Geometry.h"
#include "game/core/Settings.h"
#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class AudioMixer;
}

namespace game {

class Background;
class CharCreationPanel;
class MainPanel;
class WaitWindow;

// Lets the player choose a language, and updates all texts of the scene at once.
class LanguageSettings : public Window {
 public:
  void SelectLanguage(Language language);
  // Saves the language as chosen, so that the menu doesn't ask for it. Texts that are already shown
  // don't change.
  static void Choose(Language language);
  // Whether a language has been chosen, by the player or from the language of the device.
  static bool IsSelected();

  static void Describe(engine::Description<LanguageSettings>& d);

 private:
  void SelectEnglish() { SelectLanguage(Language::English); }
  void SelectUkrainian() { SelectLanguage(Language::Ukrainian); }
  void SelectPortuguese() { SelectLanguage(Language::Portuguese); }
  void SelectSpanish() { SelectLanguage(Language::Spanish); }
  void SelectKorean() { SelectLanguage(Language::Korean); }

  engine::Ref<WaitWindow> waitWindow;
};

// Prepares the menu: sets the volumes and opens the main panel. New players also choose a language
// and make their first hero.
class MenuHandler : public engine::Component {
 public:
  static void Describe(engine::Description<MenuHandler>& d);

 protected:
  void Awake() override;

 private:
  void SetVolume(const char* name) const;
  void HandleLanguageSelection() const;

  engine::Ref<engine::AudioMixer> audioMixer;
  engine::Ref<MainPanel> mainPanel;
  engine::Ref<LanguageSettings> languageSettings;
  engine::Ref<CharCreationPanel> charCreationPanel;
};

// Moves the camera slowly back and forth, so that near and far parts of the landscape shift against
// each other. Runs in real time.
class DriftingView : public engine::Component {
 public:
  static void Describe(engine::Description<DriftingView>& d);

 protected:
  void Start() override;
  void Update() override;

 private:
  engine::Ref<Background> background;
  engine::Vector2 reach{10, 2};  // world units to each side
  float duration = 40;           // seconds for the way there and back
  engine::Vector2 home;
};

}  // namespace game
