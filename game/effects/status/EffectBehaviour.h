#pragma once

namespace game {

class Character;

// Effects are put together from behaviours. An effect calls its behaviours in the order in which
// they were added.
class EffectBehaviour {
 public:
  virtual ~EffectBehaviour() = default;
  virtual void Initialize(Character& /*target*/, Character* /*caster*/) {}
  virtual void Update(Character& /*target*/, Character* /*caster*/, float /*delta*/,
                      int /*currentStacks*/) {}
  virtual void AddStack(Character& /*target*/, Character* /*caster*/) {}
  virtual void RemoveStack(Character& /*target*/, Character* /*caster*/) {}
  virtual void Terminate(Character& /*target*/, Character* /*caster*/) {}
  virtual bool SameAs(const EffectBehaviour& other) const = 0;
};

}  // namespace game
