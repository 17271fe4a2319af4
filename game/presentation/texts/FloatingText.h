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

// A short text that pops up above something, rises and fades out, for example damage or gained
// experience. It returns to its pool by itself.
class FloatingText : public PoolableV3 {
 public:
  enum class State { None, ScaleUp, ScaleDown, Idle, Disapear };

  void Set(const std::string& text, const engine::Color& color, engine::Vector2 position,
           engine::Vector2 startScale);
  // Fades to a low opacity, because newer texts matter more.
  void GiveWay() { givesWay = true; }

  float moveSpeed = 30;  // upwards, in world units per second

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
  float timer = 0;  // seconds since the current state began
  engine::Vector2 startScaleVector;
  engine::Vector2 targetScaleVector;
  engine::Color textColor;
  bool givesWay = false;
  float strength = 1;  // factor for the opacity of textColor; falls after GiveWay
};

// A floating text that consists of sprites. Used for texts that appear in large numbers, such as
// damage.
class FloatingSpriteText : public FloatingText {
 public:
  static void Describe(engine::Description<FloatingSpriteText>& d);

 protected:
  void SetTextString(const std::string& text) override;
  void SetTextColor(const engine::Color& color) override;

 private:
  engine::Ref<SpriteText> text;
};

// A floating text that uses a font, so it can show words in every language.
class FloatingMeshText : public FloatingText {
 public:
  static void Describe(engine::Description<FloatingMeshText>& d);

 protected:
  void SetTextString(const std::string& text) override;
  void SetTextColor(const engine::Color& color) override;

 private:
  engine::Ref<engine::WorldText> text;
};

// Who is hurt: an enemy (Foes) or the hero (Own). Numbers for the hero have a bright outline.
enum class Wound { Foes, Own };

// Shows floating texts slightly above a position. They never cover each other. Where many numbers
// meet, the older ones become faint.
class PopupTextPooler {
 public:
  // Does nothing if the player has switched off floating damage.
  static void SpawnFloatingSpriteText(const std::string& text, const engine::Color& textColor,
                                      engine::Vector2 position);
  // Shows a number with its sign, such as "-1 235" for damage and "+50" for healing. If the player
  // has switched off floating damage, this function does nothing, and doesn't even convert the
  // number to text.
  static void SpawnFloatingNumber(float number, const engine::Color& textColor,
                                  engine::Vector2 position, Wound wound = Wound::Foes);
  static void SpawnFloatingMeshText(const std::string& text, const engine::Color& textColor,
                                    engine::Vector2 position);
};

}  // namespace game
