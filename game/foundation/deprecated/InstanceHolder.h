#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
template <class T>
class Description;
}

namespace game {

// Makes one component available everywhere through GetInstanceOf, as soon as an event that is set
// in the JSON calls Initialize.
class InstanceHolder : public engine::Component {
 public:
  void Initialize() { instances.push_back(component); }

  // The first available component of this class; null when there is none.
  template <class T>
  static T* GetInstanceOf() {
    for (const auto& instance : instances) {
      if (T* fitting = dynamic_cast<T*>(instance.Get())) return fitting;
    }
    return nullptr;
  }

  static void Describe(engine::Description<InstanceHolder>& d);

 protected:
  void OnDestroy() override;

 private:
  static inline std::vector<engine::Ref<engine::Component>> instances;

  engine::Ref<engine::Component> component;
};

}  // namespace game
