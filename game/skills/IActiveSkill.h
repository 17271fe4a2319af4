// Interfaces for windows that only need to show a skill: its icon and, for active skills, its rank.
#pragma once

#include "engine/object/Event.h"
#include "engine/object/Ref.h"

namespace engine {
class Sprite;
}

namespace game {

class ISkill {
 public:
  virtual ~ISkill() = default;
  virtual engine::Ref<engine::Sprite> Icon() const = 0;
};

class IActiveSkill : public ISkill {
 public:
  virtual int Rank() const = 0;
  engine::Event<> RankChangedEvent;
};

}  // namespace game
