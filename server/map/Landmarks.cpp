/*
 * Paints one of nine small scenes around the brush's origin, chosen by theme number. The last
 * function looks the painter up in a table and calls it; the painters share only the brush and the
 * colours. Except for the park and the landing, they lay a square court first. All build from the
 * ground up, since later shapes cover earlier ones. Place and scale come from the caller's
 * Brush::Place.
 */
#include "server/map/Landmarks.h"

#include <array>

namespace {

constexpr Brush::Colour white = Brush::white, coral = Brush::coral, gold = Brush::gold, blue = Brush::blue,
                        wood = Brush::wood, stone = Brush::stone;

// The fill covers the inner half of the stroke, so 2 of its 4 units remain as a rim around the
// square.
void court(Brush& brush, Brush::Colour colour) {
  brush.box({0, 0}, 132, 132, 14).keep().stroke(Brush::darker(colour, 0.12), 4).fill(colour);
}

void station(Brush& brush) {
  court(brush, stone);
  // A dash of 200 is longer than the track's 128, so this bed has no gaps.
  brush.line({-64, 46}, {64, 46}).stroke(0xcfc6bb, 28, 200, 1);
  // Dashes 3 long in a stroke 20 wide become sleepers across the track, one every 8 units.
  brush.line({-62, 46}, {64, 46}).stroke(0xa9825a, 20, 3, 5);
  brush.line({-64, 40}, {64, 40}).line({-64, 52}, {64, 52}).stroke(0x6f7896, 2);
  for (const double x : {-28, 24}) {
    brush.box({x, 46}, 50, 19, 7).shadow(4).keep().stroke(0x2f8f63, 3).fill(white);
    // Three windows: 8 + 3 + 8 + 3 + 8 fills the 30 units exactly.
    brush.line({x - 15, 46}, {x + 15, 46}).stroke(0x45bf7c, 6, 8, 3);
  }
  brush.line({-60, 26}, {60, 26}).stroke(gold, 3, 6, 3);
  brush.house({0, -36}, 118, 34, 0xd9705c);
  for (const double x : {-46, 46}) brush.house({x, -26}, 32, 58, 0xd9705c);
}

void park(Brush& brush) {
  brush.disc({0, 0}, 46).stroke(Brush::sand, 11);
  brush.disc({0, 0}, 19).fill(Brush::sand);
  const std::array<Brush::Colour, 4> flowers = {coral, gold, white, 0xb58cff};
  for (int i = 0; i < 16; ++i) {
    // The step is a sixteenth of a full turn, and the Place undoes it after each round, so the
    // turns do not add up. At radius 30 the beds are about 11.7 apart, just more than their width
    // of 11.
    const Brush::Place turned(brush, {0, 0}, i * 0.3927);
    brush.disc({30, 0}, 5.5)
        .fill(Brush::leaves)
        .disc({30, 0}, 3.4)
        .fill(flowers.at(static_cast<std::size_t>(i % 4)));
  }
}

void shrine(Brush& brush) {
  court(brush, 0xf1ebdf);
  // Starts at -20, under the hall that reaches down to -18, so no gap shows between them.
  brush.line({0, -20}, {0, 66}).stroke(0xcfcbd2, 18, 11, 2);
  brush.house({0, -38}, 104, 40, 0x5fae9c);
  brush.house({0, -40}, 62, 26, 0x5fae9c);
  brush.line({-18, -40}, {18, -40}).stroke(gold, 4, 4, 4);
  for (const double y : {26, 42, 58}) {
    brush.box({0, y}, 52, 7, 3).shadow(6).fill(0xf0503c);
    brush.line({-24, y - 2}, {24, y - 2}).stroke(Brush::night, 2);
  }
  for (const double x : {-49, 49}) {
    brush.tree({x, 6}, 16, Brush::blossom);
    brush.tree({x, 46}, 14, 0x3f9d76);
  }
}

// A science museum with a model of the planets in its court.
void scienceHall(Brush& brush) {
  court(brush, 0xdfe8f8);
  brush.oval({0, 24}, 116, 68).keep().fill(0x4a5cb0).stroke(white, 2);
  brush.oval({0, 24}, 92, 50).stroke(0xb9cdee, 1.2).oval({0, 24}, 54, 28).stroke(0xb9cdee, 1.2);
  // The planets sit on the orbits: for (-22, 32) on the oval of 54 by 28, (22/27)² + (8/14)² is
  // about 1. A changed orbit needs its planets moved too.
  brush.disc({0, 24}, 8).fill(gold).disc({-22, 32}, 4.5).fill(coral);
  brush.disc({36, 40}, 6).fill(0x9adfd0).disc({-43, 15}, 5).fill(white);
  brush.block({0, -42}, 120, 34, 0xb9cdee);
  brush.disc({0, -42}, 21).shadow(5).fill(blue).disc({-2, -44}, 14).fill(Brush::lighter(blue, 0.4));
}

void shops(Brush& brush) {
  court(brush, 0xf6dfc6);
  const auto stall = [&brush](Brush::Point at, Brush::Colour colour) {
    brush.box(at, 35, 26, 2).shadow(5).keep().stroke(Brush::darker(colour, 0.15), 2.5).fill(white);
    // Stripes of 5 with gaps of 5 along 35 units give four coloured ones, with the white box
    // showing between them.
    brush.line({at.x - 17.5, at.y}, {at.x + 17.5, at.y}).stroke(colour, 26, 5, 5);
  };
  brush.house({0, -44}, 116, 30, 0xf0a05a);
  stall({-44, 2}, coral);
  stall({44, 2}, blue);
  stall({-43, 46}, 0x45bf7c);
  stall({0, 46}, coral);
  stall({43, 46}, 0xf5a623);
}

void terrace(Brush& brush) {
  court(brush, 0xe7c08c);
  // The lines gather in one shape, from -54 to 54, and the stroke below paints all ten at once.
  for (double y = -54; y < 60; y += 12) brush.line({-62, y}, {62, y});
  brush.stroke(0xd8ac74, 1.2);
  brush.house({0, -42}, 110, 36, coral);
  brush.parasol({-45, 4}, 16, coral);
  brush.parasol({45, 4}, 16, 0x45bf7c);
  brush.parasol({-38, 44}, 16, 0xf5a623);
  brush.parasol({0, 42}, 16, blue);
  brush.parasol({38, 44}, 16, coral);
}

void museum(Brush& brush) {
  court(brush, 0xece6f5);
  brush.block({0, -40}, 120, 40, 0xc3b3ea);
  for (const double x : {-42, 42}) {
    brush.disc({x, -38}, 19).shadow(5).fill(0x6cc4b4).disc({x - 2, -40}, 13).fill(0x9adfd0);
    brush.disc({x - 1, -39}, 3.5).fill(gold);
  }
  brush.pool({0, 42}, 56, 28);
  brush.polygon({{-58, 26}, {-32, 22}, {-47, 0}}).shadow(5).fill(coral);
  brush.disc({46, 12}, 10).shadow(5).fill(gold);
  brush.box({-47, 48}, 17, 17, 2).shadow(5).fill(blue);
  brush.disc({47, 48}, 8).stroke(0xa55cf2, 5);
}

// An islet with a jetty, which also looks right on a river bank.
void landing(Brush& brush) {
  // The sand covers the inner half of the stroke, so 7 units of shallow water remain around the
  // islet.
  brush.oval({0, 0}, 88, 66).keep().stroke(Brush::shallows, 14).fill(Brush::sand);
  brush.oval({0, -3}, 66, 44).fill(Brush::lawn);
  brush.box({8, 42}, 16, 44).shadow(3).fill(wood);
  brush.line({8, 22}, {8, 64}).stroke(Brush::lighter(wood, 0.3), 16, 4, 2);
  brush.polygon({{-12, 38}, {-4, 48}, {-5, 66}, {-19, 66}, {-20, 48}})
      .shadow(2)
      .keep()
      .fill(coral)
      .stroke(white, 3);
  brush.tree({-32, -6}, 12, Brush::leaves);
  brush.parasol({32, 2}, 11, coral);
}

void tower(Brush& brush) {
  court(brush, Brush::lawn);
  brush.disc({0, 0}, 58).fill(stone);
  // The shadow falls to the south-east, away from the light, and reaches past the court.
  brush.polygon({{-26, 26}, {26, -26}, {62, 92}}).fill(Brush::night, 0.15);
  for (int i = 0; i < 4; ++i) {
    // An eighth of a turn plus quarter turns, so the legs point to the corners of the court,
    // though each is painted along the x axis.
    const Brush::Place turned(brush, {0, 0}, 0.7854 + i * 1.5708);
    brush.polygon({{0, -15}, {60, -4}, {60, 4}, {0, 15}}).shadow(3).fill(coral);
    brush.line({30, 0}, {58, 0}).stroke(white, 9, 6, 8);
  }
  brush.box({0, 0}, 56, 56, 4).stroke(coral, 4);
  brush.disc({0, 0}, 25).shadow(5).fill(white).disc({0, 0}, 19).stroke(blue, 5, 5, 2.5);
}

}  // namespace

// The order must also match the theme numbers in Portals.cpp, from station as 1 to tower as 9.
void paintLandmark(Brush& brush, int theme) {
  // In the order of the themes in the table of portal objects, which begin at 1.
  constexpr std::array painters = {station, park,   shrine,  scienceHall, shops,
                                   terrace, museum, landing, tower};
  // Theme 0 gives -1, which becomes the largest size_t, so the one comparison refuses numbers that
  // are too low as well as too high.
  const auto index = static_cast<std::size_t>(theme - 1);
  if (index < painters.size()) painters[index](brush);
}
