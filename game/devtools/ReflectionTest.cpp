// Classes list their methods and fields in Describe, so that content files (JSON) can use them.
// This experiment uses these lists for other purposes: it finds methods by their parameters, and
// prints the names of fields.
#include <map>

#include "engine/content/Describe.h"
#include "engine/object/Log.h"
#include "game/devtools/SimpleStopwatch.h"
#include "game/items/ItemFiles.h"

namespace game {
namespace {

struct A : engine::Authored {
  static void Describe(engine::Description<A>&) {}
};
struct B : engine::Authored {
  static void Describe(engine::Description<B>&) {}
};

class ReflectionTest : public engine::Component {
 public:
  engine::AuthoredEvent<> TestEvent;

  void PrintFields();

  static void Describe(engine::Description<ReflectionTest>& d) {
    d.Event("TestEvent", &ReflectionTest::TestEvent)
        .Method("PrintFields", &ReflectionTest::PrintFields);
  }

 protected:
  void Start() override;

 private:
  using Methods = std::vector<const engine::MethodInfo*>;

  // Methods with a single string parameter. This experiment calls them hooks.
  const Methods& GetHooks(const engine::ClassInfo& info);

  std::map<const engine::ClassInfo*, Methods> cachedMethods;
};
ENGINE_CLASS(ReflectionTest);

const ReflectionTest::Methods& ReflectionTest::GetHooks(const engine::ClassInfo& info) {
  auto [known, isNew] = cachedMethods.try_emplace(&info);
  if (!isNew) return known->second;
  for (const engine::MethodInfo& method : info.methods) {
    if (method.parameters == std::vector<std::type_index>{typeid(std::string)}) {
      known->second.push_back(&method);
    }
  }
  return known->second;
}

void ReflectionTest::Start() {
  A a;
  B b;
  const std::pair<const engine::ClassInfo*, void*> objects[] = {{&engine::InfoOf<A>(), &a},
                                                                {&engine::InfoOf<B>(), &b}};
  Testing::SimpleStopwatch stopwatch;
  for (const auto& [info, object] : objects) {
    for (const engine::MethodInfo* hook : GetHooks(*info)) {
      const void* argument = &hook->name;
      hook->call(object, &argument);
    }
  }
}

void ReflectionTest::PrintFields() {
  const auto& fields = engine::InfoOf<ItemFiles>().fields;
  engine::LogInfo(std::to_string(fields.size()) + " fields");
  for (const engine::FieldInfo& field : fields) engine::LogInfo(field.name + ": " + field.kind());
}

}  // namespace
}  // namespace game
