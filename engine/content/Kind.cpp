/*
 * Turns the descriptions of registered classes into text for authors, without reading any content
 * file. Describe puts the whole text together, and asks a field's own kind function how its value
 * is written. KindOfType handles single C++ types by a table or by cutting down their names, and
 * KindOfRecord sets out a described class as one JSON object. Nothing is kept between calls but
 * the constant table.
 */
#include "engine/content/Kind.h"

#include <map>
#include <optional>

#include "engine/content/ClassInfo.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/TypeName.h"

namespace engine {
namespace {

// The fields of a class. If the class describes a field of its base class again, only its own
// version is included.
std::vector<const FieldInfo*> FieldsOf(const ClassInfo& info) {
  std::vector<const FieldInfo*> fields;
  for (const FieldInfo& field : info.fields) {
    // Doubled fields share a name, so the comparison is by address: only the field that the lookup
    // by name returns is kept.
    if (info.Field(field.name) == &field) fields.push_back(&field);
  }
  return fields;
}

std::string KindOfField(const FieldInfo& field) { return field.kind ? field.kind() : "value"; }

}  // namespace

std::string KindOfType(std::type_index type) {
  // Types whose JSON form can't be seen from their C++ name. They have to be looked up before the
  // name is cut apart below.
  static const std::map<std::type_index, std::string> plain{
      {typeid(bool), "true | false"},
      {typeid(float), "number"},
      {typeid(double), "number"},
      {typeid(std::string), "text"},
      {typeid(Vector2), "[x, y]"},
      {typeid(int), "whole number"},
      {typeid(Cell), "[column, row]"},
      {typeid(Color), "#rrggbbaa"},
      {typeid(Rect), "[left, bottom, right, top]"}};
  if (auto known = plain.find(type); known != plain.end()) return known->second;
  std::string name = FullName(type);
  // Removes namespaces, one "::" per round. In "engine::Ref<engine::Sprite>" the first round
  // erases from the start, the second from behind the "<", which leaves "Ref<Sprite>".
  for (auto at = name.find("::"); at != name.npos; at = name.find("::")) {
    auto before = name.find_last_of("<, ", at);
    auto begin = before == name.npos ? 0 : before + 1;
    name.erase(begin, at + 2 - begin);
  }
  for (auto at = name.find(" const"); at != name.npos; at = name.find(" const")) name.erase(at, 6);
  // The text between the angle brackets if "name" begins with "outer": for "Ref<Sprite>" it is
  // "Sprite".
  auto within = [&name](std::string_view outer) -> std::optional<std::string> {
    if (!name.starts_with(outer)) return std::nullopt;
    // Searching for the last bracket keeps nested ones whole: "Ref<A<B>>" gives "A<B>".
    return name.substr(outer.size(), name.rfind('>') - outer.size());
  };
  if (auto inner = within("Ref<")) return *inner;
  if (auto inner = within("TemplateOf<")) return "template with " + *inner;
  if (auto inner = within("AuthoredEvent<")) return "list of calls (" + *inner + ")";
  for (std::string_view pointer : {"unique_ptr<", "shared_ptr<"}) {
    auto inner = within(pointer);
    // Cutting at the first comma drops a deleter that follows the class. Without a comma, the
    // whole inner text stays.
    if (inner) return "{\"$class\": any " + inner->substr(0, inner->find(',')) + "}";
  }
  return name;
}

std::string KindOfRecord(const ClassInfo& info) {
  std::string text;
  for (const FieldInfo* field : FieldsOf(info)) {
    text += (text.empty() ? "" : ", ") + field->name + ": " + KindOfField(*field);
  }
  return "{" + text + "}";
}

std::string Describe(const RegisteredClass& described) {
  const ClassInfo& info = described.info();
  std::string text = described.name + (described.create ? "" : " (only a base)") + "\n";
  for (const FieldInfo* field : FieldsOf(info)) {
    text += "  " + field->name + ": " + KindOfField(*field) + (field->isEmpty ? "  (needed)" : "") +
            "\n";
  }
  // Requirements are asked of an instance, so one is created just for this and destroyed on
  // return. A class that is only a base has none; the cast of the null pointer then gives null and
  // the section is left out.
  const auto sample = described.create ? described.create() : nullptr;
  if (const auto* component = dynamic_cast<const Component*>(sample.get())) {
    const auto& requirements = RequirementsOf(*component);
    if (!requirements.empty()) text += "There has to be\n";
    for (const Requirement* each : requirements) text += "  " + each->Text() + "\n";
  }
  if (!info.methods.empty()) text += "Authored events can call\n";
  for (const MethodInfo& method : info.methods) {
    std::string parameters;
    for (std::type_index type : method.parameters) {
      // Only the type is known here, not a kind function, so an enum appears by its type name and
      // not as a list of its values.
      parameters += (parameters.empty() ? "" : ", ") + KindOfType(type);
    }
    text += "  " + method.name + "(" + parameters + ")\n";
  }
  if (!info.events.empty()) text += "Events to listen to\n";
  for (const NamedEvent& event : info.events) text += "  " + event.name + "\n";
  return text + "Explained in " + described.source + " or the header beside it\n";
}

}  // namespace engine
