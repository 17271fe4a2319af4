/*
 * Loads all clips below a folder at construction and hands them out by key, along with the sets
 * that they form. Each JSON file is read into plain rows, which become clips whose frames refer to
 * sprites of another source. This object owns the clips and sets. Acquire passes requests on to
 * the source of the sprites.
 */
#include "engine/graphics/animation/Clips.h"

#include "engine/content/Describe.h"
#include "engine/device/Files.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/Log.h"

namespace engine {
namespace {

// These structs are the parts of a clip file. The art tool (tools/bake) writes these files.
struct FrameRow {
  std::string sprite;
  float seconds = 0.1f;

  static void Describe(Description<FrameRow>& row) {
    row.Field("sprite", &FrameRow::sprite).Field("seconds", &FrameRow::seconds);
  }
};

struct EventRow {
  int frame = 0;
  std::string name;

  static void Describe(Description<EventRow>& row) {
    row.Field("frame", &EventRow::frame).Field("name", &EventRow::name);
  }
};

struct ClipRow {
  bool loop = false;
  std::vector<FrameRow> frames;
  std::vector<EventRow> events;

  static void Describe(Description<ClipRow>& row) {
    row.Field("loop", &ClipRow::loop)
        .Field("frames", &ClipRow::frames)
        .Field("events", &ClipRow::events);
  }
};

struct ClipFile {
  std::map<std::string, ClipRow> clips;

  static void Describe(Description<ClipFile>& file) { file.Field("clips", &ClipFile::clips); }
};

}  // namespace

Clips::Clips(const std::filesystem::path& folder, std::shared_ptr<AssetSource> ownSprites)
    : sprites(std::move(ownSprites)) {
  for (const auto& file : FilesBelow(folder)) {
    if (file.extension() == ".json") Read(folder / file);
  }
}

void Clips::Read(const std::filesystem::path& file) {
  ClipFile read;
  if (!FromJson(ReadFile(file).value_or(""), read)) {
    // Only this file is skipped, the others are still read.
    return LogError(file.string() + " can't be read");
  }
  for (const auto& [key, row] : read.clips) {
    auto clip = std::make_unique<SpriteClip>();
    clip->key = key;
    clip->loop = row.loop;
    for (const FrameRow& frame : row.frames) {
      auto* sprite = dynamic_cast<Sprite*>(sprites->Find(frame.sprite));
      if (!sprite) LogError("clip \"" + key + "\": there is no sprite \"" + frame.sprite + "\"");
      // A frame is kept even without its sprite, so that the timing of the clip and the frame
      // numbers of its events stay right.
      clip->frames.push_back({sprite, frame.seconds});
    }
    for (const EventRow& event : row.events) clip->events.push_back({event.frame, event.name});

    // The set is everything before the last slash: "knight/walk" belongs to the set "knight".
    // Without a slash, the whole key is also the name of the set.
    std::string set = key.substr(0, key.rfind('/'));
    auto& above = sets[set];
    if (!above) {
      above = std::make_unique<ClipSet>();
      above->key = set;
    }
    above->clips[clip->Name()] = clip.get();
    // This must come last, because it gives the clip away. If a key occurs twice, the later clip
    // replaces the earlier one, to which the set no longer refers by then.
    clips[key] = std::move(clip);
  }
}

Asset* Clips::Find(const std::string& key) {
  // Clips go first, so a clip hides a set with the same key.
  if (auto clip = clips.find(key); clip != clips.end()) return clip->second.get();
  auto set = sets.find(key);
  return set == sets.end() ? nullptr : set->second.get();
}

std::shared_ptr<Resource> Clips::Acquire(Asset& asset) {
  // All sprites of a clip or set are in the same atlas, so it is enough to load the atlas of one
  // sprite.
  auto* clip = dynamic_cast<SpriteClip*>(&asset);
  // The asset has to be a clip or a set from Find. A set has at least one clip, because Read
  // creates it for its first one.
  if (auto* set = dynamic_cast<ClipSet*>(&asset)) clip = set->clips.begin()->second.Get();
  for (const SpriteClip::Frame& frame : clip->frames) {
    // Frames whose sprite wasn't found are passed over. If no frame has a sprite, there is nothing
    // to load and the result is null.
    if (frame.sprite) return sprites->Acquire(*frame.sprite);
  }
  return nullptr;
}

}  // namespace engine
