// In a statement with co_await or co_yield, g++ 12 destroys some temporary objects twice, without a
// warning and often without a crash (see Coroutine.h). This test searches all source files for such
// statements.
#include <filesystem>
#include <fstream>
#include <regex>

namespace engine {
namespace {

namespace fs = std::filesystem;
using std::regex;
using std::string;

bool Matches(const string& text, const string& pattern) {
  return std::regex_search(text, regex(pattern));
}

std::vector<string> AllMatches(const string& text, const string& pattern, std::size_t group = 0) {
  std::vector<string> found;
  const regex each(pattern);
  for (std::sregex_iterator at(text.begin(), text.end(), each), end; at != end; ++at) {
    found.push_back((*at)[group]);
  }
  return found;
}

bool Opens(char c) { return c == '(' || c == '[' || c == '{'; }
bool Closes(char c) { return c == ')' || c == ']' || c == '}'; }

// The position of the bracket that closes the bracket at "open".
std::size_t EndOf(const string& code, std::size_t open) {
  int depth = 0;
  for (auto i = open; i < code.size(); ++i) {
    if (Opens(code[i])) ++depth;
    if (Closes(code[i]) && --depth == 0) return i;
  }
  return code.size();
}

// Removes comments and the contents of strings. Keeps all line breaks, so that the line numbers
// still fit the source file.
string OnlyCode(const string& source) {
  string code;
  for (std::size_t i = 0; i < source.size(); ++i) {
    std::size_t end = i;
    if (source.compare(i, 2, "//") == 0) {
      end = source.find('\n', i) - 1;
    } else if (source.compare(i, 3, "R\"(") == 0) {
      end = source.find(")\"", i) + 1;
    } else if (source[i] == '"' || (source[i] == '\'' && !std::isalnum(source[i - 1]))) {
      for (++end; end < source.size() && source[end] != source[i]; ++end)
        end += source[end] == '\\';
    }
    end = std::min(end, source.size() - 1);
    if (end == i) {
      code += source[i];
    } else {
      if (source[i] != '/') code += "\"\"";
      for (; i < end; ++i) code += source[i] == '\n' ? "\n" : "";
    }
  }
  return code;
}

// Finds statements in which g++ 12 destroys objects twice. "everything" is the text of all source
// files, to look up the types that a statement uses.
class Search {
 public:
  explicit Search(string everything) : all(std::move(everything)) {}

  // Returns one text for each faulty statement, such as "12: a lambda copies name". The number is
  // the line.
  std::vector<string> In(const string& code) {
    found.clear();
    // The unfinished statement of each open block, and all brackets that are open.
    std::vector<string> statements{""};
    string brackets = "{";
    for (std::size_t i = 0; i < code.size(); ++i) {
      const char c = code[i];
      string& statement = statements.back();
      const bool isBlock = c == '{' && statement.ends_with(' ') && !statement.ends_with("= ") &&
                           !statement.ends_with(", ") && !statement.ends_with("return ");
      if (isBlock) {
        // Check what stands in front of the block, such as the condition of an "if".
        if (brackets.back() == '{') Check(statement, code, i);
        statement += "{}";
        statements.emplace_back();
        brackets += c;
      } else if (c == '}' && brackets.back() == '{' && statements.size() > 1) {
        statements.pop_back();
        brackets.pop_back();
        const auto next = code.find_first_not_of(" \n", i + 1);
        if (brackets.back() == '{' && next != code.npos && !strchr(";,()", code[next])) {
          statements.back().clear();
        }
      } else if (c == ';' && brackets.back() == '{') {
        Check(statement, code, i);
        statement.clear();
      } else {
        if (Opens(c)) brackets += '(';
        if (Closes(c)) brackets.pop_back();
        statement += c == '\n' ? ' ' : c;
      }
    }
    return found;
  }

 private:
  void Check(string statement, const string& code, std::size_t at) {
    const char* wait = "\\bco_(await|yield)\\b";
    if (statement.find("co_") == statement.npos || !Matches(statement, wait)) return;
    // In "if (a) b;", the condition a and the statement b are evaluated separately. So keep only
    // the one of them that has the co_await or co_yield.
    std::smatch condition;
    while (std::regex_search(statement, condition, regex("^ *(else|do|(if|for|while)[^(]*\\()"))) {
      const auto open = static_cast<std::size_t>(condition.length()) - 1;
      const auto end = statement[open] == '(' ? EndOf(statement, open) : open;
      const string inside = statement.substr(open, end - open);
      statement = Matches(inside, wait) ? inside : statement.substr(end + 1);
    }
    const string why = WhatIsWrong(statement, code.substr(0, at));
    if (why.empty()) return;
    const auto end = code.begin() + static_cast<std::ptrdiff_t>(at);
    found.push_back(std::to_string(1 + std::count(code.begin(), end, '\n')) + ": " + why);
  }

  string WhatIsWrong(const string& statement, const string& before) const {
    for (const string& list : AllMatches(statement, "(^|[^\\w\\])])\\[([^\\[\\]]*)\\]", 2)) {
      for (const string& capture : AllMatches(list, "[^ ,][^,]*")) {
        if (!IsHarmless(capture, before)) return "a lambda copies " + capture;
      }
    }
    for (const string& type : AllMatches(statement, "(\\w+)\\{", 1)) {
      if (IsBareOwner(type)) return type + " has no constructor";
    }
    if (Matches(statement, "[(,] ?\\{")) {
      for (const string& function : AllMatches(statement, "(\\w+)\\(", 1)) {
        for (const string& type : TypesFor(function)) {
          if (IsBareOwner(type)) return type + " has no constructor";
        }
      }
    }
    for (auto mark = statement.find('?'); mark != statement.npos;
         mark = statement.find('?', mark + 1)) {
      if (ChoosesAmongObjects(statement, mark, before)) return "?: makes an object";
    }
    return "";
  }

  bool IsHarmless(const string& capture, const string& before) const {
    if (Matches(capture, "^(&|this\\b)|= *(&|-?\\d|this\\b|true|false|(engine::)?Ref\\()"))
      return true;
    return capture != "=" && capture.find('*') == capture.npos &&
           IsPlain(capture.substr(0, capture.find(' ')), before);
  }

  // Whether this ?: creates a new object. If it only chooses between numbers or existing objects,
  // it is harmless.
  bool ChoosesAmongObjects(const string& statement, std::size_t mark, const string& before) const {
    std::size_t end = mark;
    while (end < statement.size() && !Closes(statement[end]) && statement[end] != ',') {
      end = Opens(statement[end]) ? EndOf(statement, end) + 1 : end + 1;
    }
    const string choice = statement.substr(mark, end - mark);
    if (!Matches(choice, "[({\"+]") || Matches(choice, "^\\? *\"\" : \"\" *$")) return false;
    const auto names = AllMatches(choice, "\\b[A-Za-z]\\w*");
    return choice.find('"') != choice.npos || !std::ranges::all_of(names, [&](const string& name) {
             return Matches(name, "^(std|min|max|abs|static_cast|float|double|int)$") ||
                    IsPlain(name, before);
           });
  }

  // Whether the variable of this name is a number, a pointer, or a struct of numbers and pointers.
  // Looks for the variable's declaration first in the same file, then in all files.
  bool IsPlain(const string& name, const string& before) const {
    for (const string* code : {&before, &all}) {
      const string type = TypeOf(name, *code);
      if (type.empty()) continue;
      if (Matches(type, "\\*$|^(bool|char|int|unsigned|float|double|.*_t)$|\\bRef<")) return true;
      const string kind = type.substr(type.rfind(':') + 1);
      if (all.find("ENUM(" + kind + ",") != all.npos || all.find("enum class " + kind) != all.npos)
        return true;
      const string body = BodyOf("struct " + kind) + BodyOf("class " + kind);
      return !body.empty() && !Owns(body);
    }
    return false;
  }
  static string TypeOf(const string& name, const string& code) {
    const auto isPart = [](char c) { return std::isalnum(c) || strchr("_:<>*", c); };
    for (auto at = code.find(" " + name); at != code.npos; at = code.find(" " + name, at + 1)) {
      const auto end = at + 1 + name.size();
      if (end < code.size() && (std::isalnum(code[end]) || code[end] == '_')) continue;
      const auto last = code[at - (at > 0)] == '&' ? at - 1 : at;
      auto begin = last;
      while (begin > 0 && isPart(code[begin - 1])) --begin;
      const string type = code.substr(begin, last - begin);
      if (type == "struct" || type == "class") return name;
      if (Matches(type, "^(bool|char|int|unsigned|float|double|auto|std::.*|(\\w+::)*[A-Z].*)$"))
        return type;
    }
    return "";
  }

  // The types of all parameters of all functions with this name.
  std::set<string> TypesFor(const string& function) const {
    std::set<string> types;
    const string head = " " + function + "(";
    for (auto at = all.find(head); at != all.npos; at = all.find(head, at + 1)) {
      const auto open = at + head.size() - 1;
      const string list = all.substr(open, EndOf(all, open) - open);
      for (const string& type : AllMatches(list, "\\b[A-Z]\\w*")) types.insert(type);
    }
    return types;
  }

  // Whether this struct has a member that owns memory, but no constructor. Temporary objects of
  // such structs are among those that g++ 12 destroys twice.
  bool IsBareOwner(const string& type) const {
    const string body = BodyOf("struct " + type);
    return Owns(body) && !Matches(body, "[^~\\w]" + type + "\\(");
  }
  bool Owns(const string& body, int depth = 0) const {
    const char* owner =
        "\\bstd::(string|vector|map|set|function|(shared|unique)_ptr|optional|any|deque)\\b"
        "[^;{(]*(\\([^;(]*\\)>)?[^;{(]*[;={]";
    if (Matches(body, owner)) return true;
    const auto members = AllMatches(body, "\\b([A-Z]\\w*) \\w+(;| = |\\{)", 1);
    return std::ranges::any_of(members, [&](const string& type) {
      const string inner = BodyOf("struct " + type) + BodyOf("class " + type);
      return depth < 5 && Owns(inner, depth + 1);
    });
  }
  string BodyOf(const string& head) const {
    for (auto at = all.find(head + " "); at != all.npos; at = all.find(head + " ", at + 1)) {
      const auto open = all.find_first_of("{;()", at);
      if (open != all.npos && all[open] == '{') return all.substr(open, EndOf(all, open) - open);
    }
    return "";
  }

  const string all;
  std::vector<string> found;
};

TEST(WaitingStatements, AreFoundIfTheyDestroyTwice) {
  const string types = R"(
    struct Record { std::string name; int count = 0; };
    struct Letter { Record record; };
    struct Point { float x = 0; float y = 0; };
    struct Named { std::string name; explicit Named(std::string); };
    float Least();
    Routine Send(Letter letter);
    Routine Go(Point to);
  )";
  const std::pair<const char*, const char*> cases[] = {
      {"co_yield Run([name] { Use(name); });", "a lambda copies name"},
      {"co_await Run([this, text = std::move(text)] {});",
       "a lambda copies text = std::move(text)"},
      {"co_yield Run([=] {});", "a lambda copies ="},
      {"auto x = co_await Get(Record{name, 3});", "Record has no constructor"},
      {"if (co_await Send({{name, 3}})) return;", "Letter has no constructor"},
      {"co_yield isFast ? Run() : Walk();", "?: makes an object"},
      {"while (x) co_yield Say(isLate ? name : \"nobody\");", "?: makes an object"},
      {"Run([] { std::string b, c; co_yield Say(a ? b + c : c); });", "?: makes an object"},
      // The statements from here on are harmless.
      {"Run([name] {}); co_yield NextFrame{};", ""},
      {"void F(int count, const Point& at, Thing* thing) { co_yield Run([&name, this, count, at, "
       "thing] {}); }",
       ""},
      {"co_yield Run([self = engine::Ref(this)] { Use(a ? b : Make()); });", ""},
      {"if (a ? Get() : Make()) co_yield Run();", ""},
      {"co_yield Seconds{isFast ? Least() : std::max(0.5f, Least())};", ""},
      {"float x = 3; co_yield Go(isLeft ? x + 1 : 1);", ""},
      {"co_yield isFast ? Point{1, 2} : Point{2, 1};", ""},
      {"co_yield Say(isLate ? \"late\" : \"early\");", ""},
      {"co_yield Go({1, 2});", ""},
      {"co_yield Go(Point{places[i], 2});", ""},
      {"co_await Get(Named{name});", ""},
      {"Record record{name}; co_await Get(record);", ""},
      {"// co_yield isFast ? Run() : Walk();\nSay(\"co_yield [name] {}\");", ""},
  };
  for (const auto& [code, complaint] : cases) {
    const auto found = Search(types).In(OnlyCode(code));
    EXPECT_EQ(found.empty() ? "" : found[0], *complaint ? string("1: ") + complaint : "") << code;
  }
}

TEST(WaitingStatements, NoneDestroysTwice) {
  std::map<string, string> waiting;
  string all;
  for (const char* folder : {"engine", "game", "tests", "bench", "tools"}) {
    const auto root = fs::path(SOURCE_FOLDER) / folder;
    for (const auto& file : fs::recursive_directory_iterator(root)) {
      const auto kind = file.path().extension();
      if (kind != ".h" && kind != ".cpp") continue;
      std::ifstream stream(file.path());
      const string code{std::istreambuf_iterator<char>(stream), {}};
      if (code.find("co_") != code.npos) waiting[fs::relative(file.path(), SOURCE_FOLDER)] = code;
      all += code;
    }
  }
  EXPECT_GT(waiting.size(), 50u);
  Search search(all);
  for (const auto& [file, code] : waiting) {
    for (const string& why : search.In(OnlyCode(code))) {
      ADD_FAILURE() << file << ":" << why
                    << ". g++ 12 destroys it twice: name it on the line before";
    }
  }
}

}  // namespace
}  // namespace engine
