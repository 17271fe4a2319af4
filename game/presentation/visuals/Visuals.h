#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "engine/object/Color.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Material;
class SpriteRenderer;
}  // namespace engine

namespace game {

// One layer of colour, each channel from 0 to 1. A channel that is absent shows what lies below.
struct ColorData {
  std::optional<float> R;
  std::optional<float> G;
  std::optional<float> B;
  std::optional<float> A;

  ColorData(std::optional<float> r, std::optional<float> g, std::optional<float> b,
            std::optional<float> a)
      : R(r), G(g), B(b), A(a) {}
  ColorData(const engine::Color& color) : R(color.r), G(color.g), B(color.b), A(color.a) {}
  // Changes nothing but the opacity.
  static ColorData Alpha(float alpha) { return {{}, {}, {}, alpha}; }

  bool operator==(const ColorData&) const = default;
};

// Lets everybody who is hit flash in another way while its object is active: white figures need a
// colour where all is white.
class HitMaterialOverrider : public engine::Component {
 public:
  // The usual one where there is no other.
  static engine::Ref<engine::Material> Current();

  static void Describe(engine::Description<HitMaterialOverrider>& d);

 protected:
  void OnEnable() override { current = this; }
  void OnDisable() override {
    if (current == this) current = nullptr;
  }

 private:
  static inline engine::Ref<HitMaterialOverrider> current;

  engine::Ref<engine::Material> material;
};

// How a character's sprites are tinted and painted. Over its own colour and material lie layers:
// whoever wants to change them adds one and later removes it, without knowing of the others. The
// highest order shows, for colours in each channel by itself. A hit flashes above everything.
class Visuals : public engine::Component {
 public:
  // Takes the present colour and material as the character's own.
  void Initialize();

  void AddColor(const ColorData& color, int order);
  // Takes away one layer like this, if there is any.
  void RemoveColor(const ColorData& color, int order);
  // For some seconds of game time, or until the character is switched off.
  void SetColorTemporary(const ColorData& color, int order, float time);
  void AddMaterial(engine::Ref<engine::Material> material, int order);
  void RemoveMaterial(engine::Ref<engine::Material> material, int order);
  // Writes the materials that lie over its own into the log.
  void DebugMaterials() const;

  // The character's own colour, below all layers.
  const engine::Color& BaseColor() const { return baseColor; }
  void OverrideBaseColor(const engine::Color& color, bool overrideAlpha);

  // All that shows a hit. Each part can be seen alone, too.
  void SetHitVisuals();
  void SetHit();
  void ResetHit();
  void TryShowHitParticles();

  engine::SpriteRenderer* SpriteRenderer() const { return spriteRenderer.Get(); }

  static void Describe(engine::Description<Visuals>& d);

 protected:
  void Update() override;
  void OnDisable() override;

 private:
  template <class T>
  struct Layer {
    T value;
    int order;
    bool operator==(const Layer&) const = default;
  };
  struct Temporary {
    Layer<ColorData> layer;
    float secondsLeft;
  };

  void CalculateCurrentColor();
  void UpdateMaterial();
  template <class Call>
  void ForEachRenderer(Call call) const;

  // None: the one on its own object.
  engine::Ref<engine::SpriteRenderer> spriteRenderer;
  std::vector<engine::Ref<engine::SpriteRenderer>> additionalSpriteRenderers;

  engine::Color baseColor;
  engine::Ref<engine::Material> baseMaterial;
  // The lowest order first.
  std::vector<Layer<ColorData>> colorsData;
  std::vector<Layer<engine::Ref<engine::Material>>> materials;
  std::vector<Temporary> temporaryColors;

  engine::Ref<engine::Material> hitMaterial;  // of the flash that shows now
  bool hitActive = false;
  float hitDuration = 0;
  float particlesCooldown = 0;
};

}  // namespace game
