#pragma once

#include <string>

#include "engine/object/Color.h"
#include "engine/object/Geometry.h"
#include "game/foundation/Pools.h"

namespace engine {
class WorldText;
}

namespace game {

class SpriteText;

// A short text that pops up over a place, rises and fades: damage, experience, what was found.
// Taken from the pool for each text, and back there by itself.
class FloatingText : public PoolableV3 {
 public:
  enum class State { None, ScaleUp, ScaleDown, Idle, Disapear };

  void Set(const std::string& text, const engine::Color& color, engine::Vector2 position,
           engine::Vector2 startScale);
  // Becomes faint from now on: newer ones matter more.
  void GiveWay() { givesWay = true; }

  float moveSpeed = 30;  // upwards, in units a second

  static void Describe(engine::Description<FloatingText>& d);

 protected:
  void OnInitialize() override;
  void OnPoolEnd() override;
  void Update() override;

  virtual void SetTextString(const std::string& text) = 0;
  virtual void SetTextColor(const engine::Color& color) = 0;

 private:
  void Enter(State next);
  void ShowColor();

  State state = State::None;
  float timer = 0;  // seconds in this state
  engine::Vector2 startScaleVector;
  engine::Vector2 targetScaleVector;
  engine::Color textColor;
  bool givesWay = false;
  float strength = 1;  // of its colour
};

// Written with sprites: for what comes by the dozen.
class FloatingSpriteText : public FloatingText {
 public:
  static void Describe(engine::Description<FloatingSpriteText>& d);

 protected:
  void SetTextString(const std::string& text) override;
  void SetTextColor(const engine::Color& color) override;

 private:
  engine::Ref<SpriteText> text;
};

// Written with a font: for words in every language.
class FloatingMeshText : public FloatingText {
 public:
  static void Describe(engine::Description<FloatingMeshText>& d);

 protected:
  void SetTextString(const std::string& text) override;
  void SetTextColor(const engine::Color& color) override;

 private:
  engine::Ref<engine::WorldText> text;
};

// Whose wound a number tells of: the player's own has a bright outline.
enum class Wound { Foes, Own };

// Shows floating texts a little above a place, none over another. Where many numbers meet, the
// older ones give way.
class PopupTextPooler {
 public:
  // Unless the player has switched off floating damage.
  static void SpawnFloatingSpriteText(const std::string& text, const engine::Color& textColor,
                                      engine::Vector2 position);
  // The same for "+1 235", which nobody writes while it isn't shown.
  static void SpawnFloatingNumber(float number, const engine::Color& textColor,
                                  engine::Vector2 position, Wound wound = Wound::Foes);
  static void SpawnFloatingMeshText(const std::string& text, const engine::Color& textColor,
                                    engine::Vector2 position);
};

}  // namespace game
