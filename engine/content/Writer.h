#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// Writes JSON text piece by piece. Members keep the order in which they are written.
class Writer {
 public:
  explicit Writer(bool indented_ = false) : indented(indented_) {}

  void Bool(bool value) { Raw(value ? "true" : "false"); }
  void Int(std::int64_t value);
  // Writes the fewest digits that read back as the same number. Infinity and NaN become 0, because
  // JSON doesn't have them.
  void Float(float value);
  void Double(double value);
  // Writes a string. Bytes that aren't valid UTF-8 become replacement characters.
  void Text(std::string_view value);
  void Null() { Raw("null"); }

  void BeginObject() { Open('{'); }
  void Member(std::string_view name);
  void EndObject() { Close('}'); }
  void BeginArray() { Open('['); }
  void Element() { Next(); }
  void EndArray() { Close(']'); }

  const std::string& Result() const { return text; }

 private:
  void Raw(std::string_view value) { text += value; }
  void Open(char bracket);
  void Close(char bracket);
  void Next();
  void NewLine();

  std::string text;
  int depth = 0;
  bool indented;
  bool first = true;
};

}  // namespace engine
