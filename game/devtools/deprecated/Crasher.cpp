#include <cstdlib>

#include "engine/content/Describe.h"
#include "engine/object/Component.h"

namespace game {
namespace {

// Aborts the program as a crash would, to check what has been saved by then.
class Crasher : public engine::Component {
 public:
  void Crash() { std::abort(); }

  static void Describe(engine::Description<Crasher>& d) { d.Method("Crash", &Crasher::Crash); }
};
ENGINE_CLASS(Crasher);

}  // namespace
}  // namespace game
