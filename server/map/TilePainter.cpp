/*
 * Paints one square tile of the map, layer by layer. The constructor lists the cells of the tile
 * and of a margin around it; paint() then finds the landmarks, fills the blocks, and lays waters,
 * landmarks and streets over them. Positions stay in cells of the whole world until pixel() turns
 * them into pixels of this tile. Random details are drawn from the cell's own chances and not from
 * the tile, so that things crossing an edge continue in the next one.
 */
#include "server/map/TilePainter.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "server/map/Landmarks.h"
#include "server/map/Portals.h"

using namespace Landscape;

namespace {

constexpr double cellSide = static_cast<double>(TilePainter::side) / crossings;
// Things in cells outside the tile may reach into it, so these cells are painted too.
constexpr int margin = 2;  // cells
constexpr double around = 65536.0 * crossings, degree = std::numbers::pi / 180;

constexpr Brush::Colour meadow = 0xb9e29b, garden = 0xcdeaaa, yard = 0xece9c8;
constexpr std::array<Brush::Colour, 8> roofs = {0xf0a08a, 0x92b8e6, 0xf3c687, 0x8fcdb9,
                                                0xe8b39c, 0xb4b4dc, 0xf0a08a, 0xa9bdd6};

struct Look {
  double width, rim;
  Brush::Colour fill, edge;
};
constexpr Look lookOf(Street kind) {
  if (kind == Street::avenue) return {40, 5, 0xffe7a3, 0xe0b96e};
  if (kind == Street::street) return {22, 4, 0xfffaea, 0xd5c9a3};
  return {9, 1.5, Brush::sand, 0xdcc88f};
}

double distance(Point a, Point b) { return std::hypot(a.x - b.x, a.y - b.y); }

}  // namespace

TilePainter::TilePainter(int column, int row)
    : firstColumn_(static_cast<std::int64_t>(column) * crossings),
      firstRow_(static_cast<std::int64_t>(row) * crossings) {
  // Nine by nine cells, row by row from the north-west. Neighbouring tiles use the same order, so
  // where things overlap, the same one lies on top in both.
  for (int down = -margin; down < crossings + margin; ++down)
    for (int across = -margin; across < crossings + margin; ++across)
      cells_.push_back({firstColumn_ + across, firstRow_ + down});
}

void TilePainter::paint() {
  // Must come first, since isFree() keeps houses, trees and pools away from the landmarks.
  findLandmarks();
  brush_.box({side / 2.0, side / 2.0}, side, side).fill(meadow);
  for (const Cell cell : cells_) paintCell(cell);
  paintWaters();
  for (const Landmark& landmark : landmarks_) {
    const Brush::Place place(brush_, pixel(landmark.at), 0, landmark.scale);
    paintLandmark(brush_, landmark.theme);
  }
  // Last, so that bridges lie over the water, and from narrow to wide, so that an avenue covers
  // the ends of the streets that join it.
  for (const Street kind : {Street::path, Street::street, Street::avenue}) paintStreets(kind);
}

Point TilePainter::pixel(Point at) const {
  return {(at.x - static_cast<double>(firstColumn_)) * cellSide,
          (at.y - static_cast<double>(firstRow_)) * cellSide};
}

// Finds the portals in and around the tile, because each stands at a landmark.
void TilePainter::findLandmarks() {
  constexpr double equator = 40075016.7, pi = std::numbers::pi;
  const Point middle{static_cast<double>(firstColumn_) + crossings / 2.0,
                     static_cast<double>(firstRow_) + crossings / 2.0};
  const double latitude = std::atan(std::sinh(pi * (1 - 2 * middle.y / around)));
  // Five cells, in metres at this latitude; the corners of the tile are about 3.5 cells from its
  // middle.
  const double reach = crossings * equator * std::cos(latitude) / around;
  // Turns degrees back into cells. The remainder picks the copy nearest to the tile, so that a
  // portal west of column 0 gets a negative column instead of one near 327680.
  for (const Portal& portal : portalsAround(latitude / degree, middle.x / around * 360 - 180, reach))
    landmarks_.push_back(
        {{middle.x + std::remainder((portal.longitude + 180) / 360 * around - middle.x, around),
          (1 - std::asinh(std::tan(portal.latitude * degree)) / pi) / 2 * around},
         portal.theme});
  // The margin is the one within which portals get the water theme, so those landmarks stay on the
  // bank.
  for (Landmark& landmark : landmarks_)
    if (!nearRiver(landmark.at, 0.4)) fitIntoBlock(landmark);
}

// Moves and scales a landmark to fit the upright rectangle between the crooked streets of its block.
void TilePainter::fitIntoBlock(Landmark& landmark) {
  const Cell cell{static_cast<std::int64_t>(std::floor(landmark.at.x)),
                  static_cast<std::int64_t>(std::floor(landmark.at.y))};
  const Point a = within(cell, 0, 0), b = within(cell, 1, 0), c = within(cell, 0, 1), d = within(cell, 1, 1);
  // Takes the inner one of each pair of corners, so the rectangle stays clear of slanting sides.
  const double left = std::max(a.x, c.x), right = std::min(b.x, d.x), top = std::max(a.y, b.y),
               bottom = std::min(c.y, d.y);
  landmark.at = {(left + right) / 2, (top + bottom) / 2};
  // A shorter side of 93 pixels gives 93 / 124 = 0.75. Narrow blocks stop at 0.6, and wide ones do
  // not enlarge the landmark.
  landmark.scale = std::clamp(std::min(right - left, bottom - top) * cellSide / 124, 0.6, 1.0);
}

bool TilePainter::isFree(Point at, double room) const {
  return !nearRiver(at, 0.14 + room) &&
         std::none_of(landmarks_.begin(), landmarks_.end(), [&](const Landmark& one) {
           const double reach = 0.34 * one.scale + room;
           return std::abs(one.at.x - at.x) < reach && std::abs(one.at.y - at.y) < reach;
         });
}

// --- water

void TilePainter::paintWaters() {
  const double from = static_cast<double>(firstColumn_ - margin), to = from + crossings + 2 * margin;
  // Water stays inside its band, so only the bands of the painted rows are needed. Division turns
  // -2 / 20 into 0, so the topmost tiles start with band 0.
  for (std::int64_t band = (firstRow_ - margin) / riverBand; band <= (firstRow_ + crossings) / riverBand;
       ++band) {
    // From the shore towards the middle of the river; distances in cells.
    const bool sea = isSea(band);
    // Each layer is painted whole and the next, narrower one covers its middle, so the order
    // matters. Even the narrowest river, 0.45 cells, leaves 0.19 for the innermost layer.
    const std::pair<double, Brush::Colour> layers[] = {{sea ? 0.2 : 0.07, Brush::sand},
                                                       {0.015, Brush::white},
                                                       {0, Brush::shallows},
                                                       {sea ? -0.14 : -0.05, Brush::water},
                                                       {sea ? -0.5 : -0.13, 0x62b9ee}};
    for (const auto& [beyond, colour] : layers) {
      const auto shore = [&, outwards = beyond](double column, double sign) {
        brush_.lineTo(
            pixel({column, riverRow(band, column) + sign * (riverWidth(band, column) / 2 + outwards)}));
      };
      // Runs east along the north shore and back along the south shore, which makes one outline. A
      // sixteenth is exact in binary, so both loops reach their last column.
      for (double column = from; column <= to; column += 0.0625) shore(column, -1);
      for (double column = to; column >= from; column -= 0.0625) shore(column, 1);
      brush_.fill(colour);
    }
  }
  for (const Cell cell : cells_) paintWaves(cell);
}

void TilePainter::paintWaves(Cell cell) {
  const auto somewhere = [&](int salt) {
    return Point{static_cast<double>(cell.column) + cell.chance(salt),
                 static_cast<double>(cell.row) + cell.chance(salt + 1)};
  };
  for (int i = 0; i < 5; ++i) {
    if (!nearRiver(somewhere(300 + 2 * i), -0.12)) continue;
    const Brush::Place place(brush_, pixel(somewhere(300 + 2 * i)));
    for (double x = -14; x <= 14; x += 2) brush_.lineTo({x, 2.2 * std::sin(x * 0.45)});
    brush_.stroke(0xc9edfb, 2.2);
  }
  // Half a cell from the shore is possible only on the sea, because rivers are at most 0.85 wide.
  if (cell.chance(320) > 0.22 || !nearRiver(somewhere(321), -0.5)) return;
  const Brush::Place boat(brush_, pixel(somewhere(321)), cell.chance(323) * 6.28);
  brush_.line({-20, -4}, {-46, -10}).line({-20, 4}, {-46, 10}).stroke(0xc9edfb, 2.5);
  brush_.polygon({{22, 0}, {8, 8}, {-16, 7}, {-16, -7}, {8, -8}})
      .shadow(3)
      .keep()
      .fill(Brush::wood)
      .stroke(Brush::white, 3.5);
  brush_.box({-3, 0}, 12, 9, 2).fill(Brush::coral);
}

// --- streets

void TilePainter::paintStreets(Street kind) {
  // Each cell adds the streets on its north and west sides; the other two come from its
  // neighbours.
  for (const auto [column, row] : cells_) {
    const Point from = pixel(crossing(column, row));
    if (streetEast(column, row) == kind) brush_.line(from, pixel(crossing(column + 1, row)));
    if (streetSouth(column, row) == kind) brush_.line(from, pixel(crossing(column, row + 1)));
  }
  const Look look = lookOf(kind);
  // All streets of a kind form one shape, which gets its edges first and then its fill, so no edge
  // runs across a crossing. keep() holds the shape for the next stroke, and the last stroke clears
  // it.
  brush_.keep().stroke(look.edge, look.width + 2 * look.rim);
  if (kind != Street::avenue) return void(brush_.stroke(look.fill, look.width));
  brush_.keep().stroke(look.fill, look.width).stroke(Brush::white, 3, 15, 13);
}

// --- blocks

Point TilePainter::within(Cell cell, double across, double down) {
  // Maps 0 to 1 in both directions onto the block inside its streets, then blends the four
  // crossings. With an avenue in the west and a street in the east, 0.5 becomes 0.15 + 0.5 * 0.75
  // = 0.525 of the way across.
  const auto [column, row] = cell;
  const Point a = crossing(column, row), b = crossing(column + 1, row), c = crossing(column, row + 1),
              d = crossing(column + 1, row + 1);
  const auto wide = [](Street kind) {
    return kind == Street::avenue ? 0.15 : kind == Street::street ? 0.1 : 0.06;
  };
  const double left = wide(streetSouth(column, row)), right = wide(streetSouth(column + 1, row));
  const double top = wide(streetEast(column, row)), bottom = wide(streetEast(column, row + 1));
  const double x = left + across * (1 - left - right), y = top + down * (1 - top - bottom);
  return {(a.x * (1 - x) + b.x * x) * (1 - y) + (c.x * (1 - x) + d.x * x) * y,
          (a.y * (1 - x) + b.y * x) * (1 - y) + (c.y * (1 - x) + d.y * x) * y};
}

void TilePainter::paintLot(Cell cell, Brush::Colour colour) {
  const auto corner = [&](double across, double down) { return pixel(within(cell, across, down)); };
  brush_.polygon({corner(0.04, 0.04), corner(0.96, 0.04), corner(0.96, 0.96), corner(0.04, 0.96)});
  brush_.keep().fill(colour).stroke(colour, 14);
}

void TilePainter::paintCell(Cell cell) {
  const Point middle = within(cell, 0.5, 0.5), at = pixel(middle);
  // How many pixels the middle lies beyond the tile, negative inside it.
  const double outside = std::max({-at.x, -at.y, at.x - side, at.y - side});
  if (outside > cellSide) return;
  // Near water every block counts as houses, because paintHouses() can leave out the ground and
  // tests each lot against the river.
  const Use use = nearRiver(middle, 0.65) ? Use::houses : useOf(cell.column, cell.row);
  if (use == Use::houses) return paintHouses(cell);
  if (use == Use::park) return paintPark(cell);
  paintLot(cell, use == Use::field ? Brush::sand : Brush::stone);
  if (isFree(middle, 0)) brush_.pool(at, 50, 50);
  for (const double across : {0.1, 0.9})
    for (const double down : {0.1, 0.5, 0.9}) paintTree(within(cell, across, down), 11, 0.5);
}

void TilePainter::paintHouses(Cell cell) {
  const bool town = cell.chance(63) < 0.2;
  if (!nearRiver(within(cell, 0.5, 0.5), 0.6)) paintLot(cell, town ? yard : garden);
  const int across = town ? 2 : 3, down = town || cell.chance(62) < 0.7 ? 2 : 3;
  for (int i = 0; i < across * down; ++i) {
    const double x = i % across, y = i / across;
    const auto at = [&](double right, double below) {
      return within(cell, (x + right) / across, (y + below) / down);
    };
    // Eight salts for each lot: nine lots use 100 to 171, below the 200 where those of the parks
    // begin.
    const auto chance = [&](int question) { return cell.chance(100 + i * 8 + question); };
    const Point middle = at(0.5, 0.5), west = at(0, 0.5), east = at(1, 0.5);
    // About a quarter of the lots get a tree instead, as do those too close to water or a
    // landmark, where paintTree() tests again with less room.
    if (chance(0) < 0.26 || !isFree(middle, 0.1)) {
      paintTree(middle, 12 + 5 * chance(1), chance(2));
      continue;
    }
    // Turns the building along its lot, which slants with the streets.
    const Brush::Place lot(brush_, pixel(middle), std::atan2(east.y - west.y, east.x - west.x));
    const double width = distance(west, east) * cellSide * (0.6 + 0.2 * chance(3));
    const double height =
        std::min(distance(at(0.5, 0), at(0.5, 1)) * cellSide * (0.5 + 0.22 * chance(4)), 52.0);
    const Brush::Colour roof = roofs.at(static_cast<std::size_t>(chance(5) * roofs.size()));
    // With three rows the lots are shallow, so houses there always take the flat 0.75 and never
    // 1.3.
    if (town)
      brush_.block({0, 0}, width, height, Brush::lighter(roof, 0.3));
    else
      brush_.house({0, 0}, width, width * (chance(7) < 0.6 || down == 3 ? 0.75 : 1.3), roof);
    if (chance(6) < 0.4) brush_.tree({width / 2 - 2, height / 2 + 2}, 8, Brush::leaves);
  }
}

void TilePainter::paintPark(Cell cell) {
  paintLot(cell, Brush::lawn);
  const Point middle = within(cell, 0.5, 0.5);
  if (cell.chance(71) < 0.55 && isFree(middle, 0)) brush_.pool(pixel(middle), 64 + 20 * cell.chance(72), 50);
  for (int i = 0; i < 14; ++i) {
    const Point at = within(cell, cell.chance(200 + i), cell.chance(220 + i));
    if (distance(at, middle) > 0.24) brush_.disc(pixel(at), 2.2).fill(i % 2 ? Brush::white : Brush::gold);
  }
  // Trees stand around the edge, so that the middle stays open. Some parks are in blossom.
  for (int i = 0; i < 13; ++i) {
    const double turn = (i + 0.6 * cell.chance(240 + i)) * 2 * std::numbers::pi / 13;
    // Stretches the circle into a square: the distance is 0.41 straight east and 0.58 at 45
    // degrees, so trees stay between 0.09 and 0.91 of the block.
    const double far = 0.41 / std::max(std::abs(std::cos(turn)), std::abs(std::sin(turn)));
    if (cell.chance(280 + i) < 0.15) continue;
    // The draw with 73 holds for the whole park: in about three of ten, trees whose number is not
    // divisible by 3 get 0 and blossom. The others start at 0.1, which paintTree() no longer
    // counts as blossom.
    paintTree(within(cell, 0.5 + far * std::cos(turn), 0.5 + far * std::sin(turn)),
              12 + 7 * cell.chance(260 + i),
              cell.chance(73) < 0.3 && i % 3 ? 0 : 0.1 + 0.9 * cell.chance(400 + i));
  }
}

void TilePainter::paintTree(Point at, double radius, double kind) {
  // The negative room lets a tree stand slightly closer to a landmark or the water than a pool
  // may.
  if (!isFree(at, -0.02)) return;
  brush_.tree(pixel(at), radius, kind < 0.1 ? Brush::blossom : Brush::mix(Brush::leaves, 0x8fcf62, kind));
}
