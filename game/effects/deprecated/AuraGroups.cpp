// Assets that group auras. No content file (JSON) uses them at present.
#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "game/effects/auras/Aura.h"
#include "game/foundation/collections/Group.h"

namespace game {
namespace {

class AuraTemplateGroup : public Group<engine::TemplateOf<Aura>> {
 public:
  static void Describe(engine::Description<AuraTemplateGroup>& d) {
    d.Base<Group<engine::TemplateOf<Aura>>>().Field("name", &AuraTemplateGroup::name);
  }

 private:
  std::string name;
};
ENGINE_CLASS(AuraTemplateGroup);

class AuraIdentifier : public engine::Asset {
 public:
  static void Describe(engine::Description<AuraIdentifier>&) {}
};
ENGINE_CLASS(AuraIdentifier);

}  // namespace
}  // namespace game
