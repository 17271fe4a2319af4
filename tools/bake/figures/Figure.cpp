#include "tools/bake/figures/Figure.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "tools/bake/Frames.h"
#include "tools/bake/figures/PixelArt.h"
#include "tools/bake/figures/Placing.h"
#include "tools/bake/figures/Pose.h"
#include "tools/bake/figures/Puppet.h"
#include "tools/bake/figures/Walker.h"
#include "tools/bake/figures/Wardrobe.h"

namespace bake {
namespace {

using Json = nlohmann::ordered_json;

// Pixels per world unit in the finished sprites: usually, and for figures that are seen close by
// (with the field "near"). Pictures of the art library are magnified by the same factor.
constexpr float usualPixels = 4, nearPixels = 8;
// A figure that runs at this speed, in world units per second, shows its clip "run" at normal
// speed.
constexpr float usualSpeed = 100;
// A clip that has at least this many pictures of its own is an animation already. Clips with fewer
// pictures also get the poses from the shared "moves".
constexpr std::size_t ownAnimation = 3;
// The size of the canvas on which figures are drawn, and the point on it where they stand.
constexpr int canvasWidth = 960, canvasHeight = 960;
constexpr Point stand = {480, 520};

struct KnownClip {
  std::string name;
  bool always;  // every figure gets this clip, even without pictures for it
  bool loops;
};
const std::vector<KnownClip> knownClips = {
    {"idle", true, true},      {"fidget", false, false}, {"run", true, true},
    {"jump", true, false},     {"apex", true, true},     {"fall", true, true},
    {"land", true, false},     {"attack", false, false}, {"attack2", false, false},
    {"attack3", false, false}, {"cast", false, false},   {"block", false, false},
    {"hit", true, false},      {"death", true, false},   {"brace", false, false},
    {"crouch", false, false},  {"leap", false, false},   {"slam", false, false},
    {"whirl", false, true},    {"channel", false, true}, {"roll", false, false},
    {"push", false, false},    {"spread", false, false}, {"pray", false, false},
    {"raise", false, false},   {"scoop", false, false},  {"plant", false, false},
};

class FigureMaker {
 public:
  FigureMaker(const Row& ownRow, Sources& sources)
      : row(ownRow), data(ownRow.data), clips(ownRow.data.at("clips")), wardrobe(data, sources) {
    AllowOnly(data, {"folder", "team", "dyes", "ramp", "hue", "saturation", "value", "translucent",
                     "scale", "foot", "move", "hips", "puppet", "stride", "clips", "solid",
                     "stands", "near"});
    for (const auto& clip : clips.items())
      if (std::ranges::find(knownClips, clip.key(), &KnownClip::name) == knownClips.end())
        throw std::runtime_error("there is no clip \"" + clip.key() + "\"");
    scale = data.value("scale", 1.f);
    foot = {data.at("foot").at(0).get<float>() * pixels,
            data.at("foot").at(1).get<float>() * pixels};
    firstIdle = FramesOf("idle").front();
    if (data.contains("puppet") && !isNear) puppet.emplace(data["puppet"], wardrobe);
  }

  Baked Make() {
    const bool moves = !data.value("stands", false);
    for (const KnownClip& clip : knownClips)
      if (isNear ? clip.name == "idle" : (clip.always && moves) || clips.contains(clip.name))
        MakeClip(clip);
    return std::move(baked);
  }

 private:
  std::vector<std::string> FramesOf(const std::string& clip) const {
    if (!clips.contains(clip)) return {firstIdle};
    return ExpandFrames(clips[clip].at("frames").get<std::string>());
  }

  const Json& Move() const { return row.shared.at("moves").at(data.at("move").get<std::string>()); }

  // Returns the pose data of a clip from the shared "moves". Three entries are searched in this
  // order: the one that the figure's field "move" names, the one that this entry names with "like",
  // and "any".
  const Json& MotionOf(const std::string& clip) const {
    static const Json nothing = Json::object();
    const Json& moves = row.shared.at("moves");
    const Json* move = &Move();
    if (!move->contains(clip) && move->contains("like"))
      move = &moves.at((*move)["like"].get<std::string>());
    const Json& found = move->contains(clip) ? *move : moves.at("any");
    return found.contains(clip) ? found[clip] : nothing;
  }

  void MakeClip(const KnownClip& known) {
    static const Json nothing = Json::object();
    const Json& own = clips.contains(known.name) ? clips[known.name] : nothing;
    const Json& motion = MotionOf(known.name);
    AllowOnly(own, {"frames", "seconds", "hit", "steps", "lunge", "poses", "lies", "dropsThings"});
    AllowOnly(motion, {"frames", "seconds", "poses", "steps", "lunge", "lies"});

    std::vector<std::string> frames =
        FramesOf(own.empty() ? motion.value("frames", std::string("idle")) : known.name);
    bool lies = own.value("lies", motion.value("lies", false));
    std::vector<Pose> poses;
    const Json* posed = own.contains("poses") ? &own["poses"] : nullptr;
    if (!posed && motion.contains("poses") && (own.empty() || frames.size() < ownAnimation))
      posed = &motion["poses"];
    for (std::size_t i = 0; i < (posed ? posed->size() : frames.size()); ++i) {
      Pose pose = posed ? ReadPose((*posed)[i]) : Pose{};
      std::size_t frame = posed ? (*posed)[i].value("frame", own.empty() ? 0 : i) : i;
      pose.frame = frames[frame % frames.size()];
      pose.lies = lies;
      pose.dropsThings = own.value("dropsThings", false);
      if (!lies) pose.up += Move().value("up", 0.f);
      poses.push_back(pose);
    }
    if (own.contains("hit"))
      Lunge(poses, own["hit"], own.value("lunge", motion.value("lunge", 0.f)));

    Clip& clip = baked.clips.emplace_back();
    clip.key = "figures/" + row.key + "/" + known.name;
    clip.loop = known.loops;
    const Json& seconds = own.contains("seconds") ? own["seconds"] : motion.at("seconds");
    if (seconds.is_array() && seconds.size() != poses.size())
      throw std::runtime_error("clip \"" + known.name + "\" has " + std::to_string(poses.size()) +
                               " pictures, but " + std::to_string(seconds.size()) + " durations");
    for (std::size_t i = 0; i < poses.size(); ++i) {
      std::string name = clip.key + "_" + std::to_string(i + 1);
      clip.frames.push_back(
          {SpriteOf(poses[i], name), (seconds.is_array() ? seconds.at(i) : seconds).get<float>()});
    }
    if (clip.key.ends_with("/run") && data.contains("stride"))
      Last(clip, data["stride"].get<float>() / usualSpeed);
    auto tell = [&](const Json& frame, const char* event) {
      if (frame.get<std::size_t>() >= poses.size())
        throw std::runtime_error("clip \"" + known.name + "\" has no picture " + frame.dump() +
                                 " for the event \"" + event + "\"");
      clip.events.push_back({frame, event});
    };
    if (own.contains("hit")) tell(own["hit"], "Hit");
    const Json& steps = own.contains("steps") ? own["steps"] : motion.value("steps", Json::array());
    for (const Json& step : steps) tell(step, "Step");
  }

  // Changes the duration of the whole clip to this many seconds. All frames get longer or shorter
  // by the same factor.
  static void Last(Clip& clip, float seconds) {
    float before = 0;
    for (const auto& frame : clip.frames) before += frame.seconds;
    for (auto& frame : clip.frames) frame.seconds *= seconds / before;
  }

  // Makes a figure draw back before a hit and then throw itself forward, because most pictures of
  // the art library show an attack without any movement of the body.
  static void Lunge(std::vector<Pose>& poses, int hit, float lunge) {
    constexpr float drawnBack = 0.4f, degrees = 1.2f;
    for (int i = 0; i < int(poses.size()); ++i) {
      float share = i < hit ? -drawnBack * float(i + 1) / float(hit) : std::pow(0.5f, i - hit);
      poses[i].forward += lunge * share;
      poses[i].turn += lunge * share * degrees;
    }
  }

  // Returns the sprite of a pose. Draws it only if no frame before had the same pose.
  std::string SpriteOf(const Pose& pose, const std::string& name) {
    auto [known, isNew] = drawn.emplace(pose, name);
    if (isNew) {
      Picture canvas = Draw(pose);
      baked.sprites.push_back(MakeSprite(canvas, pose, name));
    }
    return known->second;
  }

  Picture Draw(const Pose& pose) {
    Picture canvas(canvasWidth, canvasHeight);
    if (pose.legsMove && puppet)
      puppet->Draw(canvas, stand, pose);
    else if (pose.legsMove)
      Walker(wardrobe.Painted(pose.frame), Hips(), FootIn(pose), scale).Draw(canvas, stand, pose);
    else
      DrawPlaced(canvas, wardrobe.Painted(pose.frame, pose.dropsThings),
                 {.from = FootIn(pose),
                  .to = {stand.x + pose.forward * pixels, stand.y - pose.up * pixels},
                  .turn = pose.turn,
                  .width = scale * pose.width,
                  .height = scale * pose.height});
    if (data.contains("stride") && !pose.lies) Bury(canvas);
    return canvas;
  }

  // Fades out what lies below the feet. The art library shows its figures from above, so an axe
  // that comes down in front of the feet would otherwise be seen inside the ground.
  void Bury(Picture& canvas) const {
    const float from = 3 * pixels;
    const float to = 5 * pixels;
    for (int y = int(stand.y + from); y < canvasHeight; ++y) {
      const float left = std::max(1 - (float(y) - stand.y - from) / (to - from), 0.f);
      for (int x = 0; x < canvasWidth; ++x) {
        Pixel& pixel = canvas.At(x, y);
        pixel = {pixel.r * left, pixel.g * left, pixel.b * left, pixel.a * left};
      }
    }
  }

  Sprite MakeSprite(const Picture& canvas, const Pose& pose, const std::string& name) {
    constexpr float solid = 100.f / 255;
    // How many pixels a lying figure sinks into the turf, so that it lies as deep as the feet of
    // standing figures.
    constexpr float inGround = 2;
    Bounds bounds = Visible(canvas, 1.f / 255);
    if (bounds.right == 0) throw std::runtime_error("\"" + name + "\" is empty");
    if (bounds.left == 0 || bounds.top == 0 || bounds.right == canvasWidth ||
        bounds.bottom == canvasHeight)
      throw std::runtime_error("\"" + name + "\" is larger than figures can be");
    Bounds body = Visible(canvas, solid);

    Sprite sprite;
    sprite.key = name;
    sprite.picture = Crop(canvas, bounds.left, bounds.top, bounds.right - bounds.left,
                          bounds.bottom - bounds.top);
    sprite.pivotX = stand.x - float(bounds.left);
    float ground = pose.lies ? float(body.bottom) - inGround + pose.up * pixels : stand.y;
    sprite.pivotY = float(bounds.bottom) - ground;
    sprite.pixelsPerUnit = pixels;
    return sprite;
  }

  // Returns the point where the figure stands, in the picture of this pose. The row gives this
  // point only for the first idle picture. Other pictures can be larger or smaller: their middle is
  // aligned with the middle of that one.
  Point FootIn(const Pose& pose) {
    const Picture& first = wardrobe.Painted(firstIdle);
    const Picture& picture = wardrobe.Painted(pose.frame, pose.dropsThings);
    Point at = {foot.x + float(picture.Width() - first.Width()) / 2,
                foot.y + float(picture.Height() - first.Height()) / 2};
    if (pose.dropsThings) at.x = Middle(picture);
    return at;
  }

  static float Middle(const Picture& picture) {
    float sum = 0, weight = 0;
    for (int y = 0; y < picture.Height(); ++y)
      for (int x = 0; x < picture.Width(); ++x) {
        sum += picture.At(x, y).a * (float(x) + 0.5f);
        weight += picture.At(x, y).a;
      }
    return sum / weight;
  }

  Point Hips() const {
    return {data.at("hips").at(0).get<float>() * pixels,
            data.at("hips").at(1).get<float>() * pixels};
  }

  const Row& row;
  const Json &data, &clips;
  const bool isNear = data.value("near", false);
  const float pixels = isNear ? nearPixels : usualPixels;
  Wardrobe wardrobe;
  std::optional<Puppet> puppet;
  float scale = 1;
  Point foot;
  std::string firstIdle;
  std::map<Pose, std::string> drawn;
  Baked baked;
};

}  // namespace

Baked BakeFigure(const Row& row, Sources& sources) { return FigureMaker(row, sources).Make(); }

}  // namespace bake
