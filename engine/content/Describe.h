// Reflection: with these functions, a class lists the members that content files (JSON) may set and
// call, and those that are stored in save files. Include this header in source files only: it
// brings in most of engine/content.
#pragma once

#include <array>
#include <bit>
#include <concepts>
#include <functional>
#include <memory>
#include <optional>
#include <source_location>
#include <string>
#include <string_view>
#include <typeindex>
#include <utility>
#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/content/ClassInfo.h"
#include "engine/content/Format.h"
#include "engine/content/Kind.h"
#include "engine/object/Authored.h"
#include "engine/object/Event.h"

namespace engine {

template <class V>
inline constexpr ValueInfo infoOfValue{
    [](void* value, const Reader& reader) { Format<V>::Read(reader, *static_cast<V*>(value)); },
    [](const void* value, Writer& writer) {
      Format<V>::Write(*static_cast<const V*>(value), writer);
    },
    [](const void* value) {
      [[maybe_unused]] const V& looked = *static_cast<const V*>(value);
      if constexpr (requires { looked.empty(); }) {
        return looked.empty();
      } else if constexpr (requires { !looked; }) {
        return !looked;
      } else if constexpr (Described<V>) {
        return InfoOf<V>().LacksSomething(value);
      } else {
        return false;
      }
    },
    &KindOf<V>};

// Collects the reflection data of class T. The static function T::Describe gets a Description, and
// adds to it the fields, methods and events that content files may use. Save files are written and
// read with the same fields.
template <class T>
class Description {
 public:
  explicit Description(ClassInfo& target) : info(target) {}

  // Takes over everything that the base class lists. Call this first, so that T can describe a
  // member of its base class anew.
  template <class B>
  requires std::derived_from<T, B> Description& Base() {
    info.AddBase(InfoOf<B>(),
                 [](void* object) -> void* { return static_cast<B*>(static_cast<T*>(object)); });
    return *this;
  }

  // A value that the JSON may set. If it is missing there, the member keeps its default from the
  // class.
  template <class C, class V>
  Description& Field(std::string name, V C::*member) {
    // An AuthoredEvent is a field, because the JSON of its own object can attach calls to it. List
    // it as an event, too, so that other objects can listen to it by its name.
    if constexpr (std::is_same_v<V, AuthoredEvent<>>) Event(name, member);
    info.AddField(std::move(name), PlaceOf<V>(member), infoOfValue<V>);
    return *this;
  }
  // A required field: a reference, a text or a list that the JSON has to fill, because the class
  // can't work without it. For a record (a struct with its own Describe), the JSON has to fill the
  // required fields of the record.
  template <class C, class V>
  Description& Needed(std::string name, V C::*member) {
    Field(std::move(name), member);
    info.NeedField(PlaceOf<V>(member), infoOfValue<V>);
    return *this;
  }
  // A required reference to an object that must have children, such as the parent of all points
  // where monsters appear.
  template <class C>
  Description& NeededParent(std::string name, Ref<SceneObject> C::*member) {
    Field(std::move(name), member);
    info.NeedChildren(PlaceOf<Ref<SceneObject>>(member));
    return *this;
  }
  // A field with templates whose objects are created later or never, such as the parts from which a
  // location is generated. The data that they need isn't loaded together with this object. So the
  // class has to call Assets::Prepare before it creates such an object.
  template <class C, class V>
  Description& Deferred(std::string name, V C::*member) {
    Field(std::move(name), member);
    info.DeferField();
    return *this;
  }
  // A value that is read and set through methods.
  template <class C, class D, class V, class W>
  Description& Property(std::string name, V (C::*get)() const, void (D::*set)(W)) {
    using Value = std::remove_cvref_t<V>;
    info.fields.push_back({std::move(name),
                           [get, set](void* object, const Reader& reader) {
                             auto* self = static_cast<T*>(object);
                             Value value = (self->*get)();
                             Format<Value>::Read(reader, value);
                             (self->*set)(value);
                           },
                           [get](const void* object, Writer& writer) {
                             Format<Value>::Write((static_cast<const T*>(object)->*get)(), writer);
                           },
                           {},
                           &KindOf<Value>});
    return *this;
  }

  // Marks the field that was described last as the key of a localized text. If "endings" are given,
  // the field names one text for each of them: with the endings "" and "Description", the value
  // "Fireball" names the texts "Fireball" and "FireballDescription". Tests check that all these
  // texts exist.
  Description& NamesText(std::vector<std::string> endings = {""}) {
    info.NameTexts(std::move(endings));
    return *this;
  }

  // A method that content files may attach to events. It is called with the event's own arguments
  // or with one fixed value.
  template <class C, class R, class... P>
  Description& Method(std::string name, R (C::*method)(P...)) {
    MethodInfo added;
    added.name = std::move(name);
    added.declaredBy = typeid(C);
    added.parameters = {std::type_index(typeid(P))...};
    added.call = [method](void* object, const void* const* arguments) {
      Call(static_cast<T*>(object), method, arguments, std::index_sequence_for<P...>());
    };
    if constexpr (sizeof...(P) == 1) {
      using Value = std::remove_cvref_t<std::tuple_element_t<0, std::tuple<P...>>>;
      if constexpr (Readable<Value>) {
        added.readArgument = [](const Reader& reader) -> std::shared_ptr<const void> {
          auto value = std::make_shared<Value>();
          Format<Value>::Read(reader, *value);
          return value;
        };
      }
    }
    info.methods.push_back(std::move(added));
    return *this;
  }

  // An event that other objects can listen to by its name.
  template <class C, class E>
  requires std::derived_from<E, engine::Event<>> Description& Event(std::string name, E C::*event) {
    info.AddEvent(std::move(name), PlaceOf<E>(event),
                  [](void* of) -> engine::Event<>& { return *static_cast<E*>(of); });
    return *this;
  }

  // Calls this method after all fields have been read. If the method takes the reader, it can
  // report values that don't fit together.
  template <class C>
  Description& AfterReading(void (C::*method)()) {
    info.afterReading.push_back(
        [method](void* object, const Reader&) { (static_cast<T*>(object)->*method)(); });
    return *this;
  }
  template <class C>
  Description& AfterReading(void (C::*method)(const Reader&)) {
    info.afterReading.push_back([method](void* object, const Reader& reader) {
      (static_cast<T*>(object)->*method)(reader);
    });
    return *this;
  }

 private:
  // The offset of a member in the object, in bytes. A pointer to a data member holds just this
  // number.
  template <class V>
  static std::ptrdiff_t PlaceOf(V T::*member) {
    return std::bit_cast<std::ptrdiff_t>(member);
  }

  template <class Method, class... P, std::size_t... I>
  static void CallWith(T* object, Method method, const void* const* arguments,
                       std::index_sequence<I...>, std::tuple<P...>*) {
    (object->*method)(
        *static_cast<std::remove_reference_t<P>*>(const_cast<void*>(arguments[I]))...);
  }
  template <class C, class R, class... P, std::size_t... I>
  static void Call(T* object, R (C::*method)(P...), const void* const* arguments,
                   std::index_sequence<I...> order) {
    CallWith(object, method, arguments, order, static_cast<std::tuple<P...>*>(nullptr));
  }

  ClassInfo& info;
};

template <class T>
const ClassInfo& InfoOf() {
  static const ClassInfo& info = []() -> const ClassInfo& {
    auto& made = *new ClassInfo;
    Description<T> description(made);
    T::Describe(description);
    return made;
  }();
  return info;
}

// Registers a class under its name without namespaces, so that content files can name it. Use the
// macro ENGINE_CLASS for this.
template <class T>
struct ClassRegistration {
  explicit ClassRegistration(std::string_view name,
                             const char* source = std::source_location::current().file_name()) {
    RegisteredClass added;
    added.name = name.substr(name.rfind(':') + 1);
    added.source = source;
    added.type = typeid(T);
    added.info = &InfoOf<T>;
    added.cast = [](Authored* object) -> void* { return static_cast<T*>(object); };
    if constexpr (!std::is_abstract_v<T>) {
      added.create = []() -> std::unique_ptr<Authored> { return std::make_unique<T>(); };
    }
    RegisterClass(std::move(added));
  }
};

// Writes a record as JSON, as in save files. Its members are in the order in which Describe lists
// them.
template <class T>
std::string ToJson(const T& value, bool indented = false) {
  Writer writer(indented);
  Format<T>::Write(value, writer);
  return writer.Result();
}
// Reads a record from a save file. A missing member keeps its default, an unknown one is ignored.
// Returns false and doesn't change the value when the text isn't JSON.
template <class T>
bool FromJson(std::string_view text, T& value) {
  return ReadSaved(text, [&value](const Reader& reader) { Format<T>::Read(reader, value); });
}

}  // namespace engine

#define ENGINE_JOIN_(a, b) a##b
#define ENGINE_JOIN(a, b) ENGINE_JOIN_(a, b)
// Registers a class, so that content files can name it. Stands in the source file of the class:
// ENGINE_CLASS(game::Door);
#define ENGINE_CLASS(...)                                                       \
  static const engine::ClassRegistration<__VA_ARGS__> ENGINE_JOIN(registration, \
                                                                  __COUNTER__)(#__VA_ARGS__)
