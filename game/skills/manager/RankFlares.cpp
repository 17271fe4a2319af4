#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/skills/SkillCaster.h"

namespace game {
namespace {

// Shows a flare at the feet of its owner when the owner casts a skill of rank 2 or higher. The
// flares are the children of this object: the first is for rank 2, the next for rank 3, and so on.
// Skills without a cooldown show no flare, because the player casts them all the time.
class RankFlares : public engine::Component {
 public:
  static void Describe(engine::Description<RankFlares>& d) {
    d.Needed("owner", &RankFlares::owner);
  }

 protected:
  void Start() override { owner->SkillCaster().CastBeganEvent.Add(this, &RankFlares::Show); }

 private:
  void Show(Skill& skill) {
    if (!skill.HasCooldown()) return;
    const auto& flares = Object().Children();
    const std::size_t rank = static_cast<std::size_t>(std::max(skill.Rank(), 1));
    if (rank < 2 || flares.empty()) return;
    engine::SceneObject& flare = *flares[std::min(rank - 2, flares.size() - 1)];
    flare.SetActive(false);
    flare.SetActive(true);
  }

  engine::Ref<Character> owner;
};
ENGINE_CLASS(RankFlares);

}  // namespace
}  // namespace game
