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

// Lets the player choose the language, and shows it everywhere at once.
class LanguageSettings : public Window {
 public:
  void SelectLanguage(Language language);
  // Whether the player, or the device, has chosen.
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

// Brings up the menu: the volumes, the main panel, and for a new player the language and his first
// hero.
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

// Lets the camera drift to and fro, so that near and far things of the landscape move apart. In
// real time.
class DriftingView : public engine::Component {
 public:
  static void Describe(engine::Description<DriftingView>& d);

 protected:
  void Start() override;
  void Update() override;

 private:
  engine::Ref<Background> background;
  engine::Vector2 reach{10, 2};  // units to each side
  float duration = 40;           // seconds there and back
  engine::Vector2 home;
};

}  // namespace game
