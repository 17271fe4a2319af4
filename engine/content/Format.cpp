/*
 * Converts JSON values to engine values and back, and resolves the references by which content
 * names assets, scene objects, components and methods. FollowPath walks a path from the object in
 * the reader's context; component references and event calls then choose a component on the object
 * it returns. A failed lookup is reported through Complain or Expected, or passed to Excuse where
 * the context says that something is already known to be lacking. ReadCalls turns JSON into
 * AuthoredCall values, which hold a method, its target and perhaps an argument until Run invokes
 * them.
 */
#include "engine/content/Format.h"

#include <cmath>

#include "engine/content/Assets.h"
#include "engine/content/Describe.h"
#include "engine/object/ColorText.h"
#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"

namespace engine {
namespace {

// Reads an array of exactly "count" numbers.
template <std::size_t count>
bool ReadNumbers(const Reader& reader, std::array<float, count>& numbers, std::string_view what) {
  if (!reader.IsArray()) return reader.Expected(what);
  std::size_t i = 0;
  bool fits = true;
  reader.ForEach([&](const Reader& element) {
    // The read comes before "&& fits", so elements after a bad one are still read and can report
    // their own errors.
    if (i < count) fits = element.Read(numbers[i]) && fits;
    ++i;
  });
  // After a bad element the length isn't reported as well. For two numbers, [1, 2, 3] counts i up
  // to 3 and fails here.
  return fits && (i == count || reader.Expected(what));
}

template <std::size_t count>
void WriteNumbers(const std::array<float, count>& numbers, Writer& writer) {
  Format<std::array<float, count>>::Write(numbers, writer);
}

// Built at the first call and not freed, because each AuthoredCall keeps a pointer to a MethodInfo
// found in here.
const ClassInfo& ObjectInfo() {
  static const ClassInfo& info = []() -> const ClassInfo& {
    auto& made = *new ClassInfo;
    Description<SceneObject>(made)
        .Method("SetActive", &SceneObject::SetActive)
        .Method("Destroy", &SceneObject::Destroy);
    return made;
  }();
  return info;
}

// Methods that work on a component whatever its class. FindTarget falls back to them when the
// component's own class doesn't have the method.
const ClassInfo& AnyComponentInfo() {
  static const ClassInfo& info = []() -> const ClassInfo& {
    auto& made = *new ClassInfo;
    Description<Component>(made).Method("SetEnabled", &Component::SetEnabled);
    return made;
  }();
  return info;
}

// Components whose class isn't registered are passed over.
bool HasComponent(const SceneObject& object, const ClassInfo& wanted) {
  return std::ranges::any_of(object.Components(), [&wanted](const auto& component) {
    const RegisteredClass* known = ClassOf(*component);
    return known && known->info().Is(wanted);
  });
}

// Finds the nearest parent that has a component of this class or of a subclass. Reports an error
// when there is none, with two exceptions: in an unfinished template (see ReadingContext::isPart),
// or if an earlier error explains why the component is missing.
SceneObject* FindAbove(const Reader& reader, const SceneObject& from, std::string_view className) {
  const RegisteredClass* wanted = ClassByName(className);
  bool mayLackIt = wanted && reader.Context().isPart;
  // The search starts at the parent, so a component on "from" itself doesn't count. For an unknown
  // class it doesn't start at all, and the error below is reported.
  SceneObject* object = wanted ? from.Parent() : nullptr;
  while (object && !HasComponent(*object, wanted->info())) {
    // One incomplete object on the way up is enough: the component might have been there.
    mayLackIt = mayLackIt || reader.Context().lacking.contains(object);
    object = object->Parent();
  }
  if (!object && mayLackIt) {
    reader.Excuse();
  } else if (!object) {
    reader.Complain("nothing above has a component \"" + std::string(className) + "\"");
  }
  return object;
}

// Finds the object at the end of a path, such as "../Gate". Reports an error and returns null when
// there is none.
SceneObject* FollowPath(const Reader& reader, std::string_view path) {
  SceneObject* object = reader.Context().object;
  if (!object) {
    reader.Complain("only object templates can refer to objects");
    return nullptr;
  }
  // An empty path leads to the starting object. "../Gate" takes the step "..", leaving "Gate", and
  // then looks for a child of that name. Going above the root makes the object null, which ends
  // the loop and is reported after it.
  while (object && !path.empty()) {
    auto end = std::min(path.find('/'), path.size());
    std::string_view step = path.substr(0, end);
    // Also drops the slash. The last step has none, so the count is capped at what is left.
    path.remove_prefix(std::min(end + 1, path.size()));
    if (step == ".") continue;
    if (step == "..") {
      object = object->Parent();
      continue;
    }
    if (step.starts_with('^')) {
      object = FindAbove(reader, *object, step.substr(1));
      // FindAbove has already reported or excused this, so the general error below must not
      // follow.
      if (!object) return nullptr;
      continue;
    }
    auto children = object->Children();
    auto child = std::ranges::find_if(children, [step](auto* each) { return each->name == step; });
    if (child == children.end() && reader.Context().lacking.contains(object)) {
      reader.Excuse();
      return nullptr;
    }
    object = child == children.end() ? nullptr : *child;
  }
  if (!object) reader.Expected("the path of another object in this template");
  return object;
}

// Splits "path:Class" into path and class.
std::pair<std::string, std::string> SplitPath(const Reader& reader) {
  std::string path;
  if (!reader.Read(path)) return {};
  // "../Gate:Door" becomes "../Gate" and "Door". Without a colon the class stays empty, which
  // stands for any class.
  auto colon = path.find(':');
  if (colon == path.npos) return {path, ""};
  return {path.substr(0, colon), path.substr(colon + 1)};
}

// Finds a component by its class name. "BoxCollider#2" is the second BoxCollider.
Component* ComponentByName(const SceneObject& object, std::string_view name) {
  auto mark = name.find('#');
  int number = mark == name.npos ? 1 : std::atoi(std::string(name.substr(mark + 1)).c_str());
  for (const auto& component : object.Components()) {
    const RegisteredClass* known = ClassOf(*component);
    // The name must match exactly, so subclasses don't count. The number goes down only at a
    // match: "BoxCollider#2" passes the first one with 1 left and returns the next. A number below
    // 1 finds nothing.
    if (known && known->name == name.substr(0, mark) && --number == 0) return component.get();
  }
  return nullptr;
}

std::string Names(const std::vector<std::type_index>& types) {
  std::string names;
  for (std::type_index type : types) names += (names.empty() ? "" : ", ") + PlainName(type);
  return "(" + names + ")";
}

// Finds the target and the method of a call. The target is the component or object that "on" names,
// or the asset that "asset" names.
bool FindTarget(const Reader& reader, AuthoredCall& call, const std::string& method) {
  // Fills in the call only if the class has the method. The owner is kept apart from the target
  // because Run asks it whether the target still lives.
  auto take = [&call, &method](const ClassInfo& info, const Tracked* owner, void* target) {
    if (const MethodInfo* found = info.Method(method)) {
      call = {Identity(owner), target, found, nullptr};
      return true;
    }
    return false;
  };
  bool done = false;
  bool isLost = false;
  reader.With("asset", [&](const Reader& member) {
    Asset* asset = ReadAsset(member, typeid(Asset));
    // A target that wasn't found has been dealt with by the lookup, so isLost holds back the
    // complaint at the end.
    isLost = !asset;
    const RegisteredClass* known = asset ? ClassOf(*asset) : nullptr;
    done = known && take(known->info(), asset, known->cast(asset));
  });
  reader.With("on", [&](const Reader& member) {
    auto [path, className] = SplitPath(member);
    SceneObject* object = FollowPath(member, path);
    isLost = !object;
    if (!object) return;
    for (const auto& component : object->Components()) {
      if (!className.empty() && ComponentByName(*object, className) != component.get()) continue;
      const RegisteredClass* known = ClassOf(*component);
      // The first component in order that has the method wins.
      done = done || (known && take(known->info(), component.get(), known->cast(component.get())));
      // Tried only when a class is named. With a bare path, SetEnabled would otherwise go to
      // whichever component comes first.
      if (!done && !className.empty()) {
        done = take(AnyComponentInfo(), component.get(), component.get());
      }
    }
    // The object comes last, so a component's method hides one of the same name here. Even
    // "../Gate:Door" can reach Destroy of the object this way.
    done = done || take(ObjectInfo(), object, object);
    isLost = !done && reader.Context().lacking.contains(object);
  });
  if (!done && !isLost) reader.Complain("nothing there can be called \"" + method + "\"");
  return done;
}

}  // namespace

void Format<Vector2>::Read(const Reader& reader, Vector2& value) {
  std::array<float, 2> numbers{};
  // One number sets both parts: 2 gives (2, 2). The array form is tried last, so its error also
  // covers JSON that fits none of the forms.
  if (reader.IsNumber() && reader.Read(numbers[0])) {
    value = {numbers[0], numbers[0]};
  } else if (reader.Has("x") && reader.Has("y")) {
    reader.With("x", [&value](const Reader& x) { x.Read(value.x); });
    reader.With("y", [&value](const Reader& y) { y.Read(value.y); });
  } else if (ReadNumbers(reader, numbers, "[x, y]")) {
    value = {numbers[0], numbers[1]};
  }
}
void Format<Vector2>::Write(Vector2 value, Writer& writer) {
  writer.BeginObject();
  writer.Member("x");
  writer.Float(value.x);
  writer.Member("y");
  writer.Float(value.y);
  writer.EndObject();
}

void Format<Cell>::Read(const Reader& reader, Cell& value) {
  // Starts with the old value because the array format accepts fewer elements: reading [3] into
  // (1, 2) gives (3, 2).
  std::array<int, 2> numbers{value.x, value.y};
  Format<std::array<int, 2>>::Read(reader, numbers);
  value = {numbers[0], numbers[1]};
}
void Format<Cell>::Write(Cell value, Writer& writer) {
  Format<std::array<int, 2>>::Write({value.x, value.y}, writer);
}

void Format<Rect>::Read(const Reader& reader, Rect& value) {
  std::array<float, 4> numbers{};
  if (ReadNumbers(reader, numbers, "[left, bottom, right, top]")) {
    value = {{numbers[0], numbers[1]}, {numbers[2], numbers[3]}};
  }
}
void Format<Rect>::Write(const Rect& value, Writer& writer) {
  // The count is spelled out because it can't be deduced from a braced list.
  WriteNumbers<4>({value.min.x, value.min.y, value.max.x, value.max.y}, writer);
}

void Format<Color>::Read(const Reader& reader, Color& value) {
  std::string text;
  if (reader.IsText()) reader.Read(text);
  if (auto color = ColorFromText(text)) {
    value = *color;
  } else {
    reader.Expected("a colour as \"#rrggbb\" or \"#rrggbbaa\"");
  }
}
void Format<Color>::Write(const Color& value, Writer& writer) {
  writer.Text("#" + HexDigits(value));
}

Asset* ReadAsset(const Reader& reader, const std::type_info& type) {
  std::string key;
  if (!reader.IsText() || !reader.Read(key)) {
    reader.Expected("the key of a " + PlainName(type));
    return nullptr;
  }
  // Without a set of assets the key can't be looked up, so the reference stays null with no error.
  if (!reader.Context().assets) return nullptr;
  std::string reason;
  Asset* asset = reader.Context().assets->Resolve(key, type, reader.Context().named, reason);
  // Resolve gives an empty reason when it fails without anything to report here.
  if (!asset && reason.empty()) {
    reader.Excuse();
  } else if (!asset) {
    reader.Complain("expected the key of a " + PlainName(type) + ": " + reason);
  }
  return asset;
}

// The whole text is the path; a colon isn't split off as it is for components.
SceneObject* ReadSceneObject(const Reader& reader) {
  std::string path;
  return reader.Read(path) ? FollowPath(reader, path) : nullptr;
}

Component* ReadComponent(const Reader& reader, const std::function<bool(Component&)>& fits,
                         const std::type_info& type) {
  auto [path, className] = SplitPath(reader);
  SceneObject* object = FollowPath(reader, path);
  if (!object) return nullptr;
  for (const auto& component : object->Components()) {
    if (!className.empty() && ComponentByName(*object, className) != component.get()) continue;
    // A named class only narrows the choice; the component must still fit the field's type.
    // Without a name, the first fitting one is taken.
    if (fits(*component)) return component.get();
  }
  if (reader.Context().lacking.contains(object)) {
    reader.Excuse();
  } else {
    reader.Expected("the path of an object with a " + PlainName(type));
  }
  return nullptr;
}

std::unique_ptr<Authored> ReadInline(const Reader& reader) {
  std::string className;
  reader.With("$class", [&className](const Reader& member) { member.Read(className); });
  const RegisteredClass* known = ClassByName(className);
  // A class can be registered and still have no way to create it, which is reported in the same
  // way.
  if (!known || !known->create) {
    reader.Complain("expected a \"$class\" that exists, found \"" + className + "\"");
    return nullptr;
  }
  auto made = known->create();
  known->info().Read(known->cast(made.get()), reader,
                     [](std::string_view member) { return member == "$class"; });
  return made;
}

// Does nothing once the owner is gone. An argument written in the content replaces those of the
// event; "own" then serves as an argument list with one entry.
void AuthoredCall::Run(const void* const* arguments) const {
  if (!owner.IsLive()) return;
  const void* own = argument.get();
  method->call(target, argument ? &own : arguments);
}

// Logs an exception under the method's class and name instead of passing it on to the caller.
void AuthoredCall::RunGuarded(const void* const* arguments) const {
  try {
    Run(arguments);
  } catch (...) {
    LogException(PlainName(method->declaredBy) + ", " + method->name);
  }
}

std::vector<AuthoredCall> ReadCalls(const Reader& reader,
                                    const std::vector<std::type_index>& eventArguments) {
  std::vector<AuthoredCall> calls;
  reader.ForEach([&](const Reader& element) {
    std::string method;
    element.With("call", [&method](const Reader& member) { member.Read(method); });
    AuthoredCall call;
    // A call without a target is left out, but the rest of the list is still read.
    if (!FindTarget(element, call, method)) return;
    const auto& parameters = call.method->parameters;
    element.With("value", [&](const Reader& value) {
      if (call.method->readArgument) {
        call.argument = call.method->readArgument(value);
      } else {
        value.Complain("\"" + method + "\" takes " + Names(parameters) +
                       ", which can't be written here");
      }
    });
    // The method may take fewer arguments than the event gives, but they must be its first ones.
    // For an event with (int, float), methods with () or (int) fit and (float) doesn't. The size
    // is compared first because std::equal would otherwise read past the event's list.
    bool gets = parameters.size() <= eventArguments.size() &&
                std::equal(parameters.begin(), parameters.end(), eventArguments.begin());
    if (call.argument || gets) {
      calls.push_back(std::move(call));
    } else if (!element.Has("value")) {
      element.Complain("\"" + method + "\" takes " + Names(parameters) + ", the event gives " +
                       Names(eventArguments));
    }
  });
  return calls;
}

}  // namespace engine
