#include "game/presentation/hooks/Callers.h"

#include "engine/content/Describe.h"
#include "engine/picture/Material.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/time/Clock.h"
#include "game/foundation/FrameHelpers.h"
#include "game/presentation/PresentationFiles.h"

namespace game {

ENGINE_CLASS(CallOnAwake);
ENGINE_CLASS(CallOnEnable);
ENGINE_CLASS(CallOnDisable);
ENGINE_CLASS(CallInX);
ENGINE_CLASS(CallOnEnableWithDelay);
ENGINE_CLASS(ChangeChildrenColor);
ENGINE_CLASS(SetDefaultMaterial);

void CallInX::OnEnable() { WaitForIndependent(time, engine::Action(this, &CallInX::CallEvent)); }

void CallOnEnableWithDelay::OnEnable() {
  timer = 0;
  triggered = false;
}

void CallOnEnableWithDelay::Update() {
  if (triggered) return;
  timer += Time().Delta();
  if (timer < delay) return;
  triggered = true;
  engineEvent();
}

void ChangeChildrenColor::ChangeColor() {
  for (auto* renderer : Object().GetAllInChildren<engine::SpriteRenderer>()) {
    renderer->color = color;
  }
}

void SetDefaultMaterial::Wake() {
  spriteRenderer->SetMaterial(PresentationFiles::Instance()->DefaultMaterial);
}

void EngineCallbackReceiver::Describe(engine::Description<EngineCallbackReceiver>& d) {
  d.Field("action", &EngineCallbackReceiver::action)
      .Method("CallEvent", &EngineCallbackReceiver::CallEvent);
}

void CallOnAwake::Describe(engine::Description<CallOnAwake>& d) {
  d.Base<EngineCallbackReceiver>();
}

void CallOnEnable::Describe(engine::Description<CallOnEnable>& d) {
  d.Base<EngineCallbackReceiver>();
}

void CallOnDisable::Describe(engine::Description<CallOnDisable>& d) {
  d.Base<EngineCallbackReceiver>();
}

void CallInX::Describe(engine::Description<CallInX>& d) {
  d.Base<EngineCallbackReceiver>().Field("time", &CallInX::time);
}

void CallOnEnableWithDelay::Describe(engine::Description<CallOnEnableWithDelay>& d) {
  d.Field("delay", &CallOnEnableWithDelay::delay)
      .Field("engineEvent", &CallOnEnableWithDelay::engineEvent);
}

void ChangeChildrenColor::Describe(engine::Description<ChangeChildrenColor>& d) {
  d.Field("color", &ChangeChildrenColor::color)
      .Method("ChangeColor", &ChangeChildrenColor::ChangeColor);
}

void SetDefaultMaterial::Describe(engine::Description<SetDefaultMaterial>& d) {
  d.Needed("spriteRenderer", &SetDefaultMaterial::spriteRenderer);
}

}  // namespace game
