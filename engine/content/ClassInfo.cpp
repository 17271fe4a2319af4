/*
 * Builds and uses the tables through which JSON reaches the members of objects whose type is known
 * only at run time. The Add functions wrap untyped functions around a byte offset or a conversion
 * to a base class. NeedField, NeedChildren, DeferField and NameTexts change the entry at the end
 * of the list, so they have to be called before another field is added. Read and Write then walk
 * the entries with a plain object pointer. Two process-wide maps, filled by RegisterClass, find a
 * class by name or by type.
 */
#include "engine/content/ClassInfo.h"

#include <cstdio>
#include <cstdlib>
#include <map>
#include <unordered_map>

#include "engine/content/Reader.h"
#include "engine/content/Writer.h"
#include "engine/object/SceneObject.h"

namespace engine {
namespace {

// The result points into the vector, so it is valid only until an entry is added.
template <class Named>
const Named* Find(const std::vector<Named>& all, std::string_view name) {
  // Search from the end: a class may describe a member of its base class again, and then the later
  // entry counts.
  for (auto each = all.rbegin(); each != all.rend(); ++each) {
    if (each->name == name) return &*each;
  }
  return nullptr;
}

// Created on first use, so that static registration objects in different source files can fill it
// whatever their order of initialization. It is never deleted, and so stays usable while static
// objects are destroyed. With std::less<>, ClassByName can search by string_view without building
// a string.
std::map<std::string, RegisteredClass, std::less<>>& ClassesByName() {
  static auto& classes = *new std::map<std::string, RegisteredClass, std::less<>>;
  return classes;
}

std::unordered_map<std::type_index, const RegisteredClass*>& ClassesByType() {
  static auto& classes = *new std::unordered_map<std::type_index, const RegisteredClass*>;
  return classes;
}

}  // namespace

// Copies the entries of the base, so the base has to be described completely before this call.
// Each copied function converts the object pointer with toBase first, because the base part may
// lie at another address than the whole object.
void ClassInfo::AddBase(const ClassInfo& base, void* (*toBase)(void*)) {
  bases.push_back(&base);
  for (const FieldInfo& field : base.fields) {
    fields.push_back({field.name,
                      [read = field.read, toBase](void* object, const Reader& reader) {
                        read(toBase(object), reader);
                      },
                      [write = field.write, toBase](const void* object, Writer& writer) {
                        write(toBase(const_cast<void*>(object)), writer);
                      },
                      {},
                      field.kind});
    // An empty isEmpty marks an optional field. Wrapping it regardless would make the field look
    // required, and calling the wrapper would throw std::bad_function_call.
    if (field.isEmpty) {
      fields.back().isEmpty = [isEmpty = field.isEmpty, toBase](const void* object) {
        return isEmpty(toBase(const_cast<void*>(object)));
      };
    }
  }
  // Works on a copy in which only "call" is replaced: readArgument gets no object, so it needs no
  // conversion.
  for (MethodInfo method : base.methods) {
    method.call = [call = method.call, toBase](void* object, const void* const* arguments) {
      call(toBase(object), arguments);
    };
    methods.push_back(std::move(method));
  }
  for (const NamedEvent& event : base.events) {
    events.push_back({event.name, [of = event.of, toBase](void* object) -> engine::Event<>& {
                        return of(toBase(object));
                      }});
  }
  for (const auto& call : base.afterReading) {
    afterReading.push_back(
        [call, toBase](void* object, const Reader& reader) { call(toBase(object), reader); });
  }
}

void ClassInfo::AddField(std::string name, std::ptrdiff_t place, const ValueInfo& value) {
  fields.push_back({std::move(name),
                    [place, read = value.read](void* object, const Reader& reader) {
                      read(static_cast<std::byte*>(object) + place, reader);
                    },
                    [place, write = value.write](const void* object, Writer& writer) {
                      write(static_cast<const std::byte*>(object) + place, writer);
                    },
                    {},
                    value.kind});
}

void ClassInfo::NeedField(std::ptrdiff_t place, const ValueInfo& value) {
  fields.back().isEmpty = [place, isEmpty = value.isEmpty](const void* object) {
    return isEmpty(static_cast<const std::byte*>(object) + place);
  };
}

void ClassInfo::NeedChildren(std::ptrdiff_t place) {
  fields.back().isEmpty = [place](const void* object) {
    const void* field = static_cast<const std::byte*>(object) + place;
    const auto& parent = *static_cast<const Ref<SceneObject>*>(field);
    return !parent || parent->Children().empty();
  };
}

// Takes the collector out of the context while the field is read, and puts the earlier value back
// afterwards. That value is already null when this field is read within another deferred one.
void ClassInfo::DeferField() {
  auto& read = fields.back().read;
  read = [read = std::move(read)](void* object, const Reader& reader) {
    NamedContent* collecting = std::exchange(reader.Context().named, nullptr);
    read(object, reader);
    reader.Context().named = collecting;
  };
}

void ClassInfo::NameTexts(std::vector<std::string> endings) {
  auto& read = fields.back().read;
  read = [read = std::move(read), endings = std::move(endings)](void* object,
                                                                const Reader& reader) {
    read(object, reader);
    for (const std::string& ending : endings) reader.NameText(ending);
  };
}

void ClassInfo::AddEvent(std::string name, std::ptrdiff_t place,
                         engine::Event<>& (*of)(void* event)) {
  events.push_back({std::move(name), [place, of](void* object) -> engine::Event<>& {
                      return of(static_cast<std::byte*>(object) + place);
                    }});
}

// Comparing addresses is enough, because InfoOf keeps a single ClassInfo for each type. The search
// goes up through all bases, direct and indirect.
bool ClassInfo::Is(const ClassInfo& other) const {
  return this == &other || std::ranges::any_of(bases, [&](auto* base) { return base->Is(other); });
}

// A name occurs twice when a class describes a member of its base again. Field finds the later
// entry, so the comparison with &field skips the replaced one, whose requirement no longer counts.
bool ClassInfo::LacksSomething(const void* object) const {
  return std::ranges::any_of(fields, [&](const FieldInfo& field) {
    return field.isEmpty && Field(field.name) == &field && field.isEmpty(object);
  });
}

const FieldInfo* ClassInfo::Field(std::string_view name) const { return Find(fields, name); }
const MethodInfo* ClassInfo::Method(std::string_view name) const { return Find(methods, name); }
const NamedEvent* ClassInfo::Event(std::string_view name) const { return Find(events, name); }

void ClassInfo::Read(void* object, const Reader& reader,
                     const std::function<bool(std::string_view)>& isOwn) const {
  std::vector<std::string_view> wrong;
  bool isMistyped = false;
  reader.ForEachMember([&](std::string_view name, const Reader& member) {
    if (isOwn && isOwn(name)) return;
    if (const FieldInfo* field = Field(name)) {
      // The read function returns nothing, so a higher count afterwards is the sign that this
      // field failed.
      const int failures = reader.Context().failures;
      field->read(object, member);
      if (reader.Context().failures != failures) wrong.push_back(name);
    } else if (reader.IsStrict()) {
      // A single unknown name turns off the check for required fields below, since the misspelled
      // member may be the very one that seems to be missing.
      isMistyped = true;
      std::string names;
      for (const FieldInfo& known : fields) names += (names.empty() ? "" : ", ") + known.name;
      reader.Complain("unknown field \"" + std::string(name) + "\"; expected one of: " + names);
    }
  });
  // Runs before the check for required fields, so a method called here can still fill one. It also
  // runs when fields have failed, and so can't rely on their values.
  for (const auto& call : afterReading) call(object, reader);
  // A required field may be empty because of an error that was just reported. Don't report it
  // twice.
  if (!reader.Context().complete || isMistyped) return;
  for (const FieldInfo& field : fields) {
    if (field.isEmpty && Field(field.name) == &field && field.isEmpty(object) &&
        std::ranges::find(wrong, field.name) == wrong.end()) {
      reader.Complain("\"" + field.name + "\" is needed, and empty");
    }
  }
}

void ClassInfo::Write(const void* object, Writer& writer) const {
  writer.BeginObject();
  for (const FieldInfo& field : fields) {
    writer.Member(field.name);
    field.write(object, writer);
  }
  writer.EndObject();
}

void RegisterClass(RegisteredClass added) {
  // Copied first, because "added" is moved from in the next statement, and the name is still
  // needed as the key and for the message.
  std::string name = added.name;
  auto [place, isNew] = ClassesByName().try_emplace(name, std::move(added));
  if (!isNew) {
    std::fprintf(stderr, "two classes are registered as \"%s\"\n", name.c_str());
    std::abort();
  }
  // The pointer stays valid, because a std::map doesn't move its elements when others are added.
  // If one type is registered under two names, the first registration is kept here.
  ClassesByType().emplace(place->second.type, &place->second);
}

const RegisteredClass* ClassByName(std::string_view name) {
  auto found = ClassesByName().find(name);
  return found == ClassesByName().end() ? nullptr : &found->second;
}

std::vector<std::string> ClassNames() {
  std::vector<std::string> names;
  for (const auto& [name, known] : ClassesByName()) names.push_back(name);
  return names;
}

// Looks up the dynamic type only, without trying base classes: an unregistered subclass of a
// registered class gives null.
const RegisteredClass* ClassOf(const Authored& object) {
  auto found = ClassesByType().find(typeid(object));
  return found == ClassesByType().end() ? nullptr : found->second;
}

}  // namespace engine
