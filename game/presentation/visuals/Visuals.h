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

// A color layer of Visuals. Channels go from 0 to 1. A channel without a value shows the layer
// below.
struct ColorData {
  std::optional<float> R;
  std::optional<float> G;
  std::optional<float> B;
  std::optional<float> A;

  ColorData(std::optional<float> r, std::optional<float> g, std::optional<float> b,
            std::optional<float> a)
      : R(r), G(g), B(b), A(a) {}
  ColorData(const engine::Color& color) : R(color.r), G(color.g), B(color.b), A(color.a) {}
  // A layer that changes only the opacity.
  static ColorData Alpha(float alpha) { return {{}, {}, {}, alpha}; }

  bool operator==(const ColorData&) const = default;
};

// While its object is active, all characters flash with this component's material when they are
// hit. For example, white characters need a colored flash.
class HitMaterialOverrider : public engine::Component {
 public:
  // The material of the active overrider; the usual hit material if there is none.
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

// Controls the colors and materials of a character's sprites. Other code can add layers on top of
// the character's own color and material, and remove them later in any order. The layer with the
// highest order is shown. For colors, this is decided separately for each channel: a layer that
// sets only the opacity doesn't hide the red of a lower layer. The flash of a hit is above all
// layers.
class Visuals : public engine::Component {
 public:
  // Stores the current color and material as the character's own.
  void Initialize();

  void AddColor(const ColorData& color, int order);
  // Removes one layer with these values, if there is any.
  void RemoveColor(const ColorData& color, int order);
  // Adds a layer, and removes it after `time` seconds of game time, or as soon as the component is
  // disabled.
  void SetColorTemporary(const ColorData& color, int order, float time);
  void AddMaterial(engine::Ref<engine::Material> material, int order);
  void RemoveMaterial(engine::Ref<engine::Material> material, int order);
  // Logs the materials of all layers.
  void DebugMaterials() const;

  // The character's own color, below all layers.
  const engine::Color& BaseColor() const { return baseColor; }
  void OverrideBaseColor(const engine::Color& color, bool overrideAlpha);

  // SetHitVisuals shows everything that a hit causes: a flash, particles and a shake of the camera.
  // The player can switch off the flash. SetHit shows only the flash. TryShowHitParticles shows
  // only the particles and the shake.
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

  // By default the renderer on the same object.
  engine::Ref<engine::SpriteRenderer> spriteRenderer;
  std::vector<engine::Ref<engine::SpriteRenderer>> additionalSpriteRenderers;

  engine::Color baseColor;
  engine::Ref<engine::Material> baseMaterial;
  // Sorted by order, the lowest first.
  std::vector<Layer<ColorData>> colorsData;
  std::vector<Layer<engine::Ref<engine::Material>>> materials;
  std::vector<Temporary> temporaryColors;

  engine::Ref<engine::Material> hitMaterial;  // the material of the flash that is shown now
  bool hitActive = false;
  float hitDuration = 0;
  float particlesCooldown = 0;
};

}  // namespace game
