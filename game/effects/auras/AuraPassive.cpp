#include <stdexcept>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/effects/auras/Aura.h"
#include "game/effects/passives/PassiveSkill.h"

namespace game {
namespace {

// Gives its owner an aura. Each gives one of its own, and takes away only that.
class AuraPassive : public PassiveKind<AuraPassive> {
 public:
  static void Describe(engine::Description<AuraPassive>& d) {
    d.Field("auraReference", &AuraPassive::auraReference);
  }

 protected:
  void OnInitialize() override { Load(this, &Owner(), ++changes); }
  void OnTerminate() override {
    ++changes;
    if (aura) aura->Object().Destroy();
    aura = nullptr;
  }

 private:
  // It takes a while, in which the passive skill may end and even start again.
  static engine::Task<> Load(engine::Ref<AuraPassive> self, engine::Ref<Character> owner,
                             int change) {
    AuraReference reference = self->auraReference;
    Aura* loaded = co_await reference.GetComponent();
    if (!loaded) throw std::runtime_error(reference.key + " is no aura");
    if (self && owner && self->changes == change) {
      self->aura = loaded;
      loaded->Initialize(*owner);
    } else {
      loaded->Object().Destroy();
    }
  }

  AuraReference auraReference;
  engine::Ref<Aura> aura;
  int changes = 0;  // how often it has started and ended
};
ENGINE_CLASS(AuraPassive);

}  // namespace
}  // namespace game
