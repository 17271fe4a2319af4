#include "tools/bake/Bakery.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <deque>
#include <iostream>
#include <set>
#include <stdexcept>

#include "tools/bake/Atlas.h"
#include "tools/bake/CodeStamp.h"
#include "tools/bake/Files.h"
#include "tools/bake/Recipes.h"
#include "tools/bake/Workers.h"

namespace bake {
namespace {

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;

class FolderLock {
 public:
  explicit FolderLock(const fs::path& folder) {
    fs::create_directories(folder);
    file = open((folder / ".lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0644);
    if (file < 0 || flock(file, LOCK_EX) != 0)
      throw std::runtime_error("can't lock " + folder.string());
  }
  ~FolderLock() { close(file); }
  FolderLock(const FolderLock&) = delete;
  FolderLock& operator=(const FolderLock&) = delete;

 private:
  int file;
};

// Reads a JSON file. Fails if an object has two members with the same name, because the JSON
// library would silently drop the first.
Json ReadJson(const fs::path& path) {
  std::vector<std::set<std::string>> names;
  auto check = [&](int, Json::parse_event_t event, Json& value) {
    if (event == Json::parse_event_t::object_start) names.emplace_back();
    if (event == Json::parse_event_t::object_end) names.pop_back();
    if (event == Json::parse_event_t::key && !names.back().insert(value.get<std::string>()).second)
      throw std::runtime_error(path.string() + ": " + value.dump() + " is there twice");
    return true;
  };
  try {
    return Json::parse(ReadFile(path), check);
  } catch (const Json::exception& error) {
    throw std::runtime_error(path.string() + ": " + error.what());
  }
}

// Returns the folders in a key, joined by underscores: "skill_mage" for "skill/mage/Meteor".
std::string FolderOf(const std::string& key) {
  std::string folder = key.substr(0, key.rfind('/'));
  std::ranges::replace(folder, '/', '_');
  return folder;
}

// A row of the current art tables, with all that is needed to make its art.
struct Wanted {
  std::string table;
  Row row;
  const KnownRecipe* recipe = nullptr;
  std::string atlas;
  // A checksum of the row's data and of the recipe's code. If it changes, the art is made again.
  // Changed source files are noticed separately (see Made::sources).
  std::string stamp;
};

// The art that was made from one row, in this run or an earlier one. `stamp` and `sources` tell
// whether it is still up to date.
struct Made {
  std::string table, atlas, stamp;
  Json sources = Json::object();
  std::vector<std::string> sprites;
  Json clips = Json::object();
  std::vector<std::string> files;
  std::vector<Cell> cells;  // the sprites' pixels; empty for art of an earlier run
};

Json Describe(const Clip& clip) {
  Json json = {{"loop", clip.loop}, {"frames", Json::array()}};
  for (const Clip::Frame& frame : clip.frames)
    json["frames"].push_back({{"sprite", frame.sprite}, {"seconds", frame.seconds}});
  for (const Clip::Event& event : clip.events)
    json["events"].push_back({{"frame", event.frame}, {"name", event.name}});
  return json;
}

class Bakery {
 public:
  explicit Bakery(const Folders& folders)
      : folders(folders), atlasFolder(folders.output / "atlases") {}

  Report Run() {
    ReadTables();
    ReadRecord();
    BakeRows();
    FindDoubles();
    std::set<std::string> changed = ChangedAtlases();
    RemoveLeftovers();
    WriteAtlases(changed);
    if (report.rows > 0 || made.size() != before.size()) WriteRecord();
    return std::move(report);
  }

 private:
  using Rows = std::map<std::string, Made>;

  void ReadTables() {
    Json known = ReadJson(folders.content / "libraries.json");
    for (const auto& [name, library] : known.items())
      libraries[name] = {library.at("folder").get<std::string>(),
                         library.at("package").get<std::string>()};

    std::vector<fs::path> files;
    for (const fs::directory_entry& entry : fs::directory_iterator(folders.content))
      if (entry.path().extension() == ".json" && entry.path().filename() != "libraries.json")
        files.push_back(entry.path());
    std::ranges::sort(files);
    // Rows contain references into their tables. So reserve memory first: the tables must not move.
    tables.reserve(files.size());
    for (const fs::path& file : files) {
      const Json& table = tables.emplace_back(ReadJson(file));
      try {
        ReadTable(file.stem().string(), table);
      } catch (const std::exception& error) {
        throw std::runtime_error(file.string() + ": " + error.what());
      }
    }
  }

  // A row with the field "like" names another row of its table. It takes over all fields of that
  // row, except those that it sets itself. Returns the complete row.
  const Json& Completed(const Json& row, const Json& rows) {
    if (!row.is_object() || !row.contains("like")) return row;
    auto other = row["like"].get<std::string>();
    if (!rows.contains(other) || rows[other].contains("like"))
      throw std::runtime_error("\"" + other + "\" is no row that others can be \"like\"");
    Json whole = rows[other];
    whole.merge_patch(row);
    whole.erase("like");
    return completed.emplace_back(std::move(whole));
  }

  void ReadTable(const std::string& name, const Json& table) {
    static const Json nothing;
    const KnownRecipe& recipe = FindRecipe(table.at("recipe").get<std::string>());
    const Json& shared = table.contains("shared") ? table["shared"] : nothing;
    std::uint64_t common = Stamp(shared.dump(), CodeStamp(folders.tool, recipe.file));
    const Json& rows = table.at("rows");
    for (const auto& [key, written] : rows.items()) {
      const Json& data = Completed(written, rows);
      Wanted& row = wanted.emplace_back(Wanted{name, {key, data, shared}, &recipe, {}, {}});
      row.atlas = data.is_object() && data.contains("atlas") ? data["atlas"].get<std::string>()
                                                             : table.value("atlas", name);
      if (std::size_t star = row.atlas.find('*'); star != std::string::npos)
        row.atlas.replace(star, 1, FolderOf(key));
      row.stamp = std::to_string(Stamp(key + '\n' + row.atlas + '\n' + data.dump(), common));
    }
  }

  // Reads the record of earlier runs: which art is in the output folder, and what it was made from.
  // A record that can't be read is ignored, and all art is made again. If the code that writes
  // atlases has changed, all rows with sprites are made again.
  void ReadRecord() {
    atlasStamp = std::to_string(CodeStamp(folders.tool, "Atlas.cpp"));
    if (!fs::exists(folders.output / recordName)) return;
    try {
      Json record = Json::parse(ReadFile(folders.output / recordName));
      for (const auto& [id, row] : record.at("rows").items()) {
        Made old;
        old.table = row.at("table");
        old.atlas = row.at("atlas");
        old.sources = row.at("sources");
        old.sprites = row.at("sprites").get<std::vector<std::string>>();
        old.clips = row.at("clips");
        old.files = row.at("files").get<std::vector<std::string>>();
        if (old.sprites.empty() || record.at("atlasStamp") == atlasStamp)
          old.stamp = row.at("stamp");
        before[id] = std::move(old);
      }
    } catch (const Json::exception&) {
      before.clear();
    }
  }

  void WriteRecord() {
    Json record = {{"atlasStamp", atlasStamp}, {"rows", Json::object()}};
    for (const auto& [id, row] : made)
      record["rows"][id] = {{"table", row.table},     {"atlas", row.atlas},
                            {"stamp", row.stamp},     {"sources", row.sources},
                            {"sprites", row.sprites}, {"clips", row.clips},
                            {"files", row.files}};
    WriteFile(folders.output / recordName, record.dump());
  }

  // Describes the state of a source file, so that the next run notices a change. Our own drawings
  // are described by a checksum, because git gives files new dates when it changes the branch.
  // Files of installed art libraries are large, so their size and date have to do.
  Json StateOf(const fs::path& path) const {
    if (!fs::exists(path)) return nullptr;
    if (path.string().starts_with(folders.content.string())) return Stamp(ReadFile(path));
    return {fs::file_size(path), fs::last_write_time(path).time_since_epoch().count()};
  }

  bool StillGood(const Made& old, const Wanted& now) const {
    if (old.stamp != now.stamp) return false;
    for (const auto& [path, state] : old.sources.items())
      if (StateOf(path) != state) return false;
    for (const std::string& file : old.files)
      if (!fs::exists(folders.output / file)) return false;
    return old.sprites.empty() || fs::exists(atlasFolder / (old.atlas + ".json"));
  }

  void BakeRows() {
    std::vector<const Wanted*> open;
    for (const Wanted& row : wanted) {
      std::string id = row.table + "/" + row.row.key;
      auto old = before.find(id);
      if (old != before.end() && StillGood(old->second, row))
        made[id] = old->second;
      else
        open.push_back(&row);
    }
    if (open.empty()) return;
    // First save the record without the rows whose art is about to be made. If the program is
    // stopped halfway, the next run then makes their art again.
    WriteRecord();

    std::ranges::stable_partition(open, [](const Wanted* row) { return row->recipe->slow; });

    std::cout << "Baking " << open.size() << " of " << wanted.size() << " rows of art" << std::endl;
    std::vector<std::optional<Made>> results(open.size());
    std::vector<std::string> errors(open.size());
    OnAllCores(open.size(), [&](std::size_t i) {
      try {
        results[i] = BakeRow(*open[i]);
      } catch (const std::exception& error) {
        errors[i] = Explain(*open[i], error.what());
      }
    });
    for (std::size_t i = 0; i < open.size(); ++i) {
      if (results[i]) {
        ++report.rows;
        made[open[i]->table + "/" + open[i]->row.key] = std::move(*results[i]);
      } else if (std::ranges::find(report.errors, errors[i]) == report.errors.end()) {
        // Many rows may fail for the same reason, such as a missing package. Report it once.
        report.errors.push_back(errors[i]);
      }
    }
  }

  std::string Explain(const Wanted& row, const std::string& error) const {
    for (const auto& [name, library] : libraries)
      if (error.find(library.folder.string()) != error.npos && !fs::exists(library.folder))
        return "the package " + library.package + " isn't installed, as " +
               library.folder.string() + " is missing: run tools/install";
    return (folders.content / (row.table + ".json")).string() + ", row \"" + row.row.key +
           "\": " + error;
  }

  Made BakeRow(const Wanted& row) const {
    Sources sources(libraries, folders.content);
    Baked baked = row.recipe->bake(row.row, sources);

    Made result;
    result.table = row.table;
    result.atlas = row.atlas;
    result.stamp = row.stamp;
    for (const fs::path& source : sources.Used()) result.sources[source.string()] = StateOf(source);
    for (const Sprite& sprite : baked.sprites) {
      result.sprites.push_back(sprite.key);
      result.cells.push_back(MakeCell(sprite));
    }
    for (const Clip& clip : baked.clips) result.clips[clip.key] = Describe(clip);
    for (const File& file : baked.files) {
      WriteFile(folders.output / file.path, file.bytes);
      result.files.push_back(file.path);
    }
    return result;
  }

  // Reports an error if two rows make something under the same name. The game finds sprites, clips
  // and files by name alone.
  void FindDoubles() {
    std::map<std::string, const std::string*> owners;
    for (const auto& [id, row] : made) {
      std::vector<std::string> keys;
      for (const std::string& sprite : row.sprites) keys.push_back("sprite \"" + sprite + "\"");
      for (const auto& clip : row.clips.items()) keys.push_back("clip \"" + clip.key() + "\"");
      for (const std::string& file : row.files) keys.push_back("file \"" + file + "\"");
      for (const std::string& key : keys) {
        auto [owner, isNew] = owners.emplace(key, &id);
        if (!isNew)
          report.errors.push_back("the " + key + " is made twice, by the rows \"" + *owner->second +
                                  "\" and \"" + id + "\"");
      }
    }
  }

  std::set<std::string> ChangedAtlases() const {
    std::set<std::string> changed;
    auto compare = [&](const Rows& rows, const Rows& others) {
      for (const auto& [id, row] : rows) {
        if (row.sprites.empty() && row.clips.empty()) continue;
        auto other = others.find(id);
        if (!row.cells.empty() || other == others.end() || other->second.stamp != row.stamp ||
            other->second.clips != row.clips)
          changed.insert(row.atlas);
      }
    };
    compare(made, before);
    compare(before, made);
    return changed;
  }

  void RemoveLeftovers() {
    std::set<std::string> files;
    for (const auto& [id, row] : made) files.insert(row.files.begin(), row.files.end());
    for (const auto& [id, row] : before)
      for (const std::string& file : row.files)
        if (!files.contains(file)) fs::remove(folders.output / file);
  }

  void WriteAtlases(const std::set<std::string>& names) {
    std::vector<std::string> order(names.begin(), names.end());
    OnAllCores(order.size(), [&](std::size_t i) { WriteAtlasAndClips(order[i]); });
    report.atlases = std::move(order);
  }

  void WriteAtlasAndClips(const std::string& name) {
    std::vector<Cell> cells;
    std::set<std::string> kept;
    Json clips = Json::object();
    for (auto& [id, row] : made) {
      if (row.atlas != name) continue;
      clips.update(row.clips);
      if (row.cells.empty()) kept.insert(row.sprites.begin(), row.sprites.end());
      std::ranges::move(row.cells, std::back_inserter(cells));
    }
    if (!kept.empty())
      for (Cell& cell : ReadAtlas(atlasFolder, name))
        if (kept.contains(cell.key)) cells.push_back(std::move(cell));

    if (cells.empty())
      RemoveAtlas(atlasFolder, name);
    else
      WriteAtlas(atlasFolder, name, std::move(cells));
    fs::path clipFile = folders.output / "clips" / (name + ".json");
    if (clips.empty())
      fs::remove(clipFile);
    else
      WriteFile(clipFile, Json{{"clips", std::move(clips)}}.dump() + "\n");
  }

  static constexpr const char* recordName = ".record.json";

  const Folders& folders;
  fs::path atlasFolder;
  Libraries libraries;
  std::vector<Json> tables;
  // The completed copies of rows with the field "like". A deque, because Wanted::row refers to
  // them: they must not move in memory when others are added.
  std::deque<Json> completed;
  std::vector<Wanted> wanted;
  std::string atlasStamp;
  Rows before, made;  // the keys are TABLE/ROW, such as "icons/effect/Slowness"
  Report report;
};

}  // namespace

Report BakeChanged(const Folders& folders) {
  FolderLock lock(folders.output);
  return Bakery(folders).Run();
}

}  // namespace bake
