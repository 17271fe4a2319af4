/*
 * Implements small, independent components that adjust their object, the scene or the frame rate.
 * Some act on their own in Awake or OnEnable, some wait for a method call from an event, and the
 * particle components subscribe in Awake and then react to collisions. They share no state, so
 * each can be changed alone.
 */
#include "game/presentation/deprecated/SceneComponents.h"

#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/particles/ParticleSystem.h"
#include "engine/object/Log.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/World.h"

namespace game {

ENGINE_CLASS(SpriteRendererColliderResizer);
ENGINE_CLASS(MimicColliderSize);
ENGINE_CLASS(ResetPositionOnEnable);
ENGINE_CLASS(DestroyOnAwake);
ENGINE_CLASS(ActionOnDestroy);
ENGINE_CLASS(Updateble);
ENGINE_CLASS(ParticlesCollideEvent);
ENGINE_CLASS(ParticleTrigger);
ENGINE_CLASS(FpsSetter);
ENGINE_CLASS(ReplaceAllMaterials);
ENGINE_CLASS(DontRearrange);
ENGINE_CLASS(TransformWeigtableGroup);

// Runs in Awake and can be called again through its registered method, for example after the
// sprite has changed. Both components must be on the object.
void SpriteRendererColliderResizer::SetSize() {
  auto& collider = RequireComponent<engine::BoxCollider>(*this);
  collider.SetSize(RequireComponent<engine::SpriteRenderer>(*this).LocalBounds().Size());
  // Drops any earlier offset, so the collider is placed at the object's origin.
  collider.SetOffset({0, 0});
}

void MimicColliderSize::Awake() {
  auto* renderer = Object().Get<engine::SpriteRenderer>();
  // A sprite with the Simple fit is left as it is. The size is copied once, so later changes to
  // the collider aren't followed.
  if (!boxCollider || !renderer || renderer->fit == engine::SpriteFit::Simple) return;
  renderer->size = boxCollider->Size();
}

void ResetPositionOnEnable::OnEnable() {
  // Elements with a RectTransform are placed relative to their anchors, so the anchored position
  // is reset instead of the local one.
  if (auto* rect = Object().Get<engine::RectTransform>()) return rect->SetAnchoredPosition({0, 0});
  Object().SetLocalPosition({0, 0});
}

void DestroyOnAwake::Awake() { Object().Destroy(); }

void ParticlesCollideEvent::Awake() {
  // Without a particle system on the object, nothing is subscribed and the event is never raised.
  if (auto* particles = Object().Get<engine::ParticleSystem>()) {
    particles->Collided.Add(this, &ParticlesCollideEvent::OnCollided);
  }
}

// Listens to the system set in the content, which may belong to another object. This handler takes
// the object that was hit, unlike the one in ParticlesCollideEvent.
void ParticleTrigger::Awake() { particleSystem->Collided.Add(this, &ParticleTrigger::OnCollided); }
void ParticleTrigger::OnCollided(engine::SceneObject& other) { engine::LogInfo(other.name); }

// The component doesn't apply targetFps by itself; the frame rate stays unchanged until Set is
// called.
void FpsSetter::Set() { World().frameRate = targetFps; }

void ReplaceAllMaterials::Replace(engine::Ref<engine::Material> old,
                                  engine::Ref<engine::Material> fresh) {
  // Covers only the sprite renderers found at this moment. Sprites created later keep the old
  // material until the next call.
  for (auto* renderer : World().scene.FindAll<engine::SpriteRenderer>()) {
    if (renderer->Material() == old) renderer->SetMaterial(fresh);
  }
}

void ParticlesCollideEvent::Describe(engine::Description<ParticlesCollideEvent>& d) {
  d.Field("engineEvent", &ParticlesCollideEvent::engineEvent);
}

void ParticleTrigger::Describe(engine::Description<ParticleTrigger>& d) {
  d.Needed("particleSystem", &ParticleTrigger::particleSystem);
}

void FpsSetter::Describe(engine::Description<FpsSetter>& d) {
  d.Field("targetFps", &FpsSetter::targetFps).Method("Set", &FpsSetter::Set);
}

void ReplaceAllMaterials::Describe(engine::Description<ReplaceAllMaterials>& d) {
  d.Field("materialToReplace", &ReplaceAllMaterials::materialToReplace)
      .Field("newMaterial", &ReplaceAllMaterials::newMaterial)
      .Method("Replace",
              static_cast<void (ReplaceAllMaterials::*)()>(&ReplaceAllMaterials::Replace));
}

void SpriteRendererColliderResizer::Describe(
    engine::Description<SpriteRendererColliderResizer>& d) {
  d.Method("SetSize", &SpriteRendererColliderResizer::SetSize);
}

void MimicColliderSize::Describe(engine::Description<MimicColliderSize>& d) {
  d.Field("boxCollider", &MimicColliderSize::boxCollider);
}

void TransformWeigtableGroup::Describe(engine::Description<TransformWeigtableGroup>& d) {
  // Adds no fields of its own; the base class describes the weighted entries.
  d.Base<GroupComponent<Weightable<engine::Ref<engine::SceneObject>>>>();
}

}  // namespace game
