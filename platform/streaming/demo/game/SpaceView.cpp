/*
 * Paints one picture of the game per call of draw and can read the legend's lamps back out of such
 * a picture. The constructor paints the sky once and has the painter keep it as the background.
 * Each draw then clears and paints from back to front: stars, rocks, gems, shots, sparks, ships,
 * and last the scores, legend, typed text and cursor. Drawing and isLampLit share the lamp table
 * and the two lamp colors, so a change there reaches both.
 */
#include "streaming/demo/game/SpaceView.h"

#include <cmath>
#include <string>

namespace DiriziDara::demo {
namespace {

constexpr Paint kWhite{255, 255, 255}, kGold{255, 205, 80}, kFlame{255, 140, 60}, kInk{12, 14, 34};
constexpr Paint kLit{90, 255, 130}, kUnlit{50, 56, 96}, kCaption{170, 180, 220};
constexpr Paint kSeatColors[] = {{80, 210, 255}, {255, 110, 150}, {150, 235, 100}, {200, 150, 255}};

struct Lamp {
  Vec center;
  float width;
  const char* keys;
};
constexpr float kLampHeight = 54;
// Indexed by Control, so the order here has to follow that enumeration.
constexpr Lamp kLamps[kControls] = {{{560, 1000}, 60, "A"},  {{628, 1000}, 60, "W"},      {{696, 1000}, 60, "S"},
                                    {{764, 1000}, 60, "D"},  {{930, 1000}, 190, "SPACE"}, {{1130, 1000}, 150, "K"},
                                    {{1310, 1000}, 150, "L"}};

Paint colorOf(int seat) {
  // A negative seat must be caught first: the remainder is taken unsigned, and -1 would turn into
  // 3, a player's color. Seats from 4 on repeat the colors, so 5 gets that of 1.
  return seat < 0 ? kGold : kSeatColors[seat % std::size(kSeatColors)];
}

template <size_t count>
void shape(Painter& painter, Vec place, Vec turn, const Vec (&corners)[count], Paint paint) {
  std::array<Vec, count> placed;
  // Vec is a complex number, so the product rotates a corner by the angle of `turn` and scales it
  // by its length.
  for (size_t i = 0; i < count; ++i) placed[i] = place + corners[i] * turn;
  painter.polygon(placed, paint);
}

}  // namespace

SpaceView::SpaceView(int width, int height) : painter_(width, height) {
  painter_.gradient({10, 12, 38}, {34, 18, 66});
  painter_.glow({420, 260}, 700, {60, 70, 200, 0.35f});
  painter_.glow({1350, 820}, 800, {200, 60, 150, 0.3f});
  // The planet is layered: the halo, the disc over it, then a light 45 units up and left of the
  // center.
  painter_.glow({1560, 300}, 330, {255, 170, 120, 0.5f});
  painter_.disc({1560, 300}, 150, {205, 125, 105});
  painter_.glow({1515, 255}, 150, {255, 215, 160, 0.8f});
  painter_.disc({1290, 170}, 26, {150, 150, 200});
  painter_.keepAsBackground();
}

const std::vector<uint8_t>& SpaceView::draw(const Space& space, int pilot, const Controls& controls,
                                            const Intent& intent) {
  painter_.clear();
  for (int i = 0; i < 110; ++i) {
    const float depth = 1 + i % 3;
    // Each star's place follows from its index and the time alone, so nothing is stored. The three
    // depths drift left at 22, 88 and 198 units a second, and fmod brings a star back at the right
    // edge.
    const float x = kFieldWidth - std::fmod(i * i * 373.f + space.time * 22 * depth * depth, kFieldWidth);
    painter_.disc({x, std::fmod(i * 617.f, kFieldHeight)}, 0.9f * depth, kWhite.faded(0.25f * depth));
  }
  for (const auto& rock : space.rocks)
    if (rock.life > 0) drawRock(rock, space.time);
  for (const auto& gem : space.gems) {
    // The half width swings between 6 and 16, which looks like a gem spinning about its upright
    // axis.
    const float width = 6 + 10 * std::abs(std::cos(space.time * 4));
    painter_.glow(gem.place, 55, kGold.faded(0.55f));
    shape(painter_, gem.place, 1, {{0, -22}, {width, 0}, {0, 22}, {-width, 0}}, kGold);
  }
  for (const auto& shot : space.shots) {
    painter_.line(shot.place - shot.speed * 0.035f, shot.place, 14, colorOf(shot.seat).faded(0.45f));
    painter_.line(shot.place - shot.speed * 0.02f, shot.place, 5, kWhite);
  }
  // Sparks fade during their last third of a second: at 0.1 s left the opacity is 0.3.
  for (const auto& spark : space.sparks)
    painter_.disc(spark.place, spark.size, colorOf(spark.seat).faded(std::min(1.f, 3 * spark.life)));
  for (const auto& [seat, ship] : space.ships) drawShip(seat, ship, space.time);

  drawScores(space, pilot);
  if (pilot >= 0) drawLegend(intent);
  if (controls.typed().find_first_not_of("WASDJKL") != std::string::npos)  // those fly
    painter_.text({960, 870}, ">" + controls.typed(), 3, kCaption);
  if (controls.cursor()) {
    painter_.ring(*controls.cursor(), 16, 3, kWhite);
    painter_.disc(*controls.cursor(), 3, kWhite);
  }
  return painter_.pixels();
}

void SpaceView::drawRock(const Space::Body& rock, float time) {
  // The corners are in units of the rock's size, which is the length of `turn`. The size also
  // serves as the starting angle, so that rocks of different sizes don't look aligned. A vertical
  // speed of 60 spins the rock by 2 radians a second, and 0 not at all.
  const Vec turn = std::polar(rock.size, rock.size + time * rock.speed.imag() / 30);
  const Vec corners[] = {{1, 0.1}, {0.6, 0.8}, {-0.2, 1}, {-0.9, 0.5}, {-0.95, -0.35}, {-0.3, -1}, {0.65, -0.75}};
  shape(painter_, rock.place, turn, corners, {78, 72, 108});
  // The shift isn't multiplied by `turn`, so the dark rim stays at the lower left while the rock
  // spins. The craters below do turn with it.
  shape(painter_, rock.place + Vec(0.06, -0.08) * rock.size, turn * 0.86f, corners, {128, 118, 152});
  painter_.disc(rock.place + turn * Vec(0.3, 0.2), rock.size * 0.2f, {96, 88, 124});
  painter_.disc(rock.place + turn * Vec(-0.35, -0.3), rock.size * 0.13f, {96, 88, 124});
}

void SpaceView::drawShip(int seat, const Space::Ship& ship, float time) {
  // A dazed ship blinks, faint for half of each cycle, nearly five times a second.
  const float opacity = ship.dazed > 0 && std::sin(time * 30) > 0 ? 0.35f : 1;
  const Paint color = colorOf(seat).faded(opacity);
  // Climbing or diving tilts the ship: a vertical speed of 600 gives a quarter of a radian.
  const Vec turn = std::polar(1.f, ship.speed.imag() / 2400);
  const float flame = (ship.intent.held[kBoost] ? 130 : 62) + 8 * std::sin(time * 47);
  painter_.glow(ship.place - turn * 42.f, flame * 0.7f, kFlame.faded(0.6f));
  shape(painter_, ship.place, turn, {{-28, -9}, {-28, 9}, {-flame, 0}}, kGold);
  shape(painter_, ship.place, turn, {{22, 0}, {-34, 38}, {-42, 34}, {-42, -34}, {-34, -38}}, color);
  shape(painter_, ship.place, turn, {{52, 0}, {12, 14}, {-36, 11}, {-36, -11}, {12, -14}},
        Paint{235, 240, 255, opacity});
  painter_.line(ship.place + turn * 8.f, ship.place + turn * 22.f, 11, kInk.faded(opacity));
  painter_.text(ship.place - Vec(10, 62), "P" + std::to_string(seat + 1), 3, color);
  if (!ship.isShielded()) return;
  painter_.disc(ship.place, 66, color.faded(0.16f));
  painter_.ring(ship.place, 66 + 2 * std::sin(time * 12), 4, color);
}

void SpaceView::drawScores(const Space& space, int pilot) {
  // Centers the row, with 260 units per score: three ships start at 700 and go on at 960 and 1220.
  // The float 1 keeps the subtraction from wrapping around when there are no ships.
  Vec place(960 - 130 * (space.ships.size() - 1.f), 925);
  for (const auto& [seat, ship] : space.ships) {
    const std::string name = seat == pilot ? "YOU" : "P" + std::to_string(seat + 1);
    painter_.text(place, name + " " + std::to_string(ship.score), 4.5f, colorOf(seat));
    place += 260;
  }
}

void SpaceView::drawLegend(const Intent& intent) {
  for (int control = 0; control < kControls; ++control) {
    const Lamp& lamp = kLamps[control];
    painter_.box(lamp.center, {lamp.width, kLampHeight}, 10, intent.held[control] ? kLit : kUnlit);
    painter_.text(lamp.center, lamp.keys, 3, intent.held[control] ? kInk : kWhite);
  }
  painter_.text({662, 1050}, "FLY: STICK", 3, kCaption);
  painter_.text({930, 1050}, "FIRE: A", 3, kCaption);
  painter_.text({1130, 1050}, "SHIELD: B", 3, kCaption);
  painter_.text({1320, 1050}, "BOOST: X", 3, kCaption);
}

bool isLampLit(Control control, const uint8_t* pixels, int width, int height) {
  // Samples 11 units inside the left edge: for "A" that is 560 - 30 + 11 = 541.
  const Vec place = kLamps[control].center - Vec(kLamps[control].width / 2 - 11, 0);  // beside the letters
  const int x = place.real() * width / kFieldWidth, y = place.imag() * height / kFieldHeight;
  const uint8_t* pixel = pixels + size_t{4} * (y * width + x);
  // Green must exceed (255 + 56) / 2 = 155, which leaves room for coding losses. The comparison
  // with red rules out white, which is just as green.
  return pixel[1] > (kLit.g + kUnlit.g) / 2 && pixel[1] > pixel[0] + 60;
}

}  // namespace DiriziDara::demo
