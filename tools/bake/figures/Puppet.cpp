/*
 * Cuts a standing figure into torso, thigh, shin and perhaps a skirt, and puts them together again
 * in a new pose. The constructor cuts at the library's size and only then magnifies the pieces,
 * while the joints stay in library pixels until Scaled converts them for drawing. Draw asks Reach
 * how high the hips must be for the lower foot to touch the ground, then places the pieces from
 * back to front. Bend computes the joints for both Reach and DrawLeg, so the measured leg matches
 * the drawn one.
 */
#include "tools/bake/figures/Puppet.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "tools/bake/Magnify.h"

namespace bake {
namespace {

constexpr float puppetPixels = 4;  // finished pixels for each pixel of the art library
constexpr float farLegLight = 0.72f, farLegUp = 0.5f;
constexpr float radians = std::numbers::pi_v<float> / 180;

Point ReadPoint(const nlohmann::ordered_json& data) { return {data.at(0), data.at(1)}; }
Point Scaled(Point p) { return {p.x * puppetPixels, p.y * puppetPixels}; }
float Length(Point from, Point to) { return std::hypot(to.x - from.x, to.y - from.y); }
// The angle of a line in degrees: 0 is straight down, 90 is to the front.
float Angle(Point from, Point to) { return std::atan2(to.x - from.x, to.y - from.y) / radians; }

Picture Darkened(const Picture& picture, float light) {
  Grade grade;
  grade.multiply = {light, light, light};
  return Graded(picture, grade);
}

}  // namespace

Puppet::Puppet(const nlohmann::ordered_json& data, const Wardrobe& wardrobe) {
  AllowOnly(data, {"torso", "remove", "legs", "legDyes", "thigh", "shin", "hip", "knee", "ankle",
                   "thighStretch", "sole", "pelvis", "hips", "lean", "skirt", "skirtCut"});
  auto torsoName = data.at("torso").get<std::string>();
  // Only the exact dyes are replaced below, so the leg keeps the team's color.
  Dyes legDyes = wardrobe.OwnDyes();
  if (data.contains("legDyes")) legDyes.exact = ReadDyes(data["legDyes"]);
  Picture legs = wardrobe.Pixels(data.value("legs", torsoName), legDyes);
  thigh = Painted(WithoutCrumbs(Inside(legs, data.at("thigh").get<Polygon>())));
  shin = Painted(WithoutCrumbs(Inside(legs, data.at("shin").get<Polygon>())));

  Picture upper = wardrobe.Pixels(torsoName);
  for (const auto& polygon : data.at("remove")) upper = Outside(upper, polygon.get<Polygon>());
  upper = WithoutCrumbs(upper);
  // The skirt is copied before skirtCut is removed, because the two areas may overlap. Data with a
  // skirt needs skirtCut as well, or at() throws.
  if (data.contains("skirt")) {
    skirt = Painted(Inside(upper, data["skirt"].get<Polygon>()));
    upper = Outside(upper, data.at("skirtCut").get<Polygon>());
  }
  torso = Painted(upper);

  pelvis = ReadPoint(data.at("pelvis"));
  hip = ReadPoint(data.at("hip"));
  knee = ReadPoint(data.at("knee"));
  ankle = ReadPoint(data.at("ankle"));
  hips = data.at("hips");
  thighStretch = data.value("thighStretch", 1.f);
  sole = data.at("sole");
  lean = data.at("lean");
}

Puppet::Joints Puppet::Bend(Point at, const std::array<float, 2>& leg) const {
  float upper = Length(hip, knee) * thighStretch, lower = Length(knee, ankle);
  Point newKnee = {at.x + upper * std::sin(leg[0] * radians),
                   at.y + upper * std::cos(leg[0] * radians)};
  return {newKnee,
          {newKnee.x + lower * std::sin(leg[1] * radians),
           newKnee.y + lower * std::cos(leg[1] * radians)}};
}

// How far the sole is below the hip. If the shin points backwards, the toes point down and reach a
// little lower than the sole.
float Puppet::Reach(const std::array<float, 2>& leg) const {
  // With the shin at -90 degrees, the ankle is level with the knee, the sole still counts 0.3 of
  // its distance, and the toes add 3 pixels.
  constexpr float flattest = 0.3f, toes = 3;
  float shinAngle = leg[1] * radians;
  return Bend({}, leg).ankle.y + sole * std::max(flattest, std::cos(shinAngle)) +
         toes * std::max(0.f, -std::sin(shinAngle));
}

void Puppet::DrawLeg(Picture& canvas, Point at, const std::array<float, 2>& leg,
                     float light) const {
  Point newKnee = Bend(at, leg).knee;
  // Leg angles grow to the front, but a clockwise turn moves a hanging leg to the back. So the
  // turn is the angle in the picture minus the wanted one: from 10 to 30 degrees, it is -20. The
  // thigh is drawn second and covers the shin at the knee.
  DrawPlaced(canvas, Darkened(shin, light),
             {.from = Scaled(knee), .to = Scaled(newKnee), .turn = Angle(knee, ankle) - leg[1]});
  DrawPlaced(canvas, Darkened(thigh, light),
             {.from = Scaled(hip),
              .to = Scaled(at),
              .turn = Angle(hip, knee) - leg[0],
              .height = thighStretch});
}

void Puppet::Draw(Picture& canvas, Point foot, const Pose& pose) const {
  static constexpr std::array<float, 2> standing = {4, -4};
  // In the air, the hips stay as high as above nearly straight legs, so bending the legs lifts the
  // feet.
  float below = pose.inAir ? Reach(standing) : std::max(Reach(pose.legs[0]), Reach(pose.legs[1]));
  Point middle = {foot.x / puppetPixels + pose.forward, foot.y / puppetPixels - below - pose.up};

  DrawLeg(canvas, {middle.x + hips[1], middle.y - farLegUp}, pose.legs[1], farLegLight);
  DrawLeg(canvas, {middle.x + hips[0], middle.y}, pose.legs[0], 1);
  float turn = lean + pose.turn;
  // The skirt follows only half of the torso's turn, and the negative lean moves its hem
  // backwards.
  if (skirt.Width() > 0)
    DrawPlaced(canvas, skirt,
               {.from = Scaled(pelvis),
                .to = Scaled(middle),
                .turn = turn / 2,
                .height = 0.97f,
                .lean = -pose.skirt});
  DrawPlaced(canvas, torso,
             {.from = Scaled(pelvis), .to = Scaled(middle), .turn = turn, .height = pose.height});
}

}  // namespace bake
