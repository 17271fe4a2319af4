#include <stdexcept>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/effects/auras/Aura.h"
#include "game/effects/passives/PassiveSkill.h"

namespace game {
namespace {

// Gives its owner an aura while the passive skill runs. If a character has several of these passive
// skills, it has several auras.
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
  // Makes the aura, which takes a while. The passive skill may end meanwhile, and even start again,
  // so an aura that comes too late is destroyed.
  static engine::Task<> Load(engine::Ref<AuraPassive> self, engine::Ref<Character> owner,
                             int change) {
    AuraReference reference = self->auraReference;
    Aura* loaded = co_await reference.GetComponent();
    if (!loaded) throw std::runtime_error(reference.key + " has no Aura component");
    if (self && owner && self->changes == change) {
      self->aura = loaded;
      loaded->Initialize(*owner);
    } else {
      loaded->Object().Destroy();
    }
  }

  AuraReference auraReference;
  engine::Ref<Aura> aura;
  int changes = 0;  // number of starts and ends so far; tells Load whether its aura comes too late
};
ENGINE_CLASS(AuraPassive);

}  // namespace
}  // namespace game
