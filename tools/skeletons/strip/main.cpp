#include <algorithm>
#include <cmath>
#include <cstdio>
#include <map>
#include <sstream>

#include "engine/skeleton/Pose.h"
#include "tools/Workshop.h"
#include "tools/pictures/Picture.h"

// Draws animations as strips of frames into one picture, without a window:
//   strip DATA OUT.png 200 8 monster/hinobil:st_stand monster/hinobil:st_attack btn_login:btn_wait
// Here a frame is 200 pixels high, and a row has 8 frames. A name without ":" shows the figure in its set-up
// pose; such figures stand side by side.
namespace {

namespace fs = std::filesystem;
using namespace engine;

class Sheets {
 public:
  explicit Sheets(fs::path dataFolder) : data_(std::move(dataFolder)) {}

  fs::path file(const std::string& resource, const char* extension) const {
    const std::string path =
        resource.starts_with("bundle:") ? "bundles/" + resource.substr(7) : "game/" + resource;
    return data_ / (path + extension);
  }

  Sprite find(const std::string& name) {
    const std::size_t colon = name.rfind(':');
    std::istringstream lines(readFile(file(name.substr(0, colon), ".sheet")));
    std::string page;
    for (std::string line; std::getline(lines, line);) {
      std::istringstream words(line);
      std::string kind, word;
      words >> kind >> word;
      if (kind == "page")
        page = name.starts_with("bundle:") ? name.substr(0, name.rfind('/') + 1) + word : word;
      if (kind != "sprite" || word != name.substr(colon + 1)) continue;
      Sprite::Data sprite;
      sprite.name = page;  // the name is used to find the texture in `pages_`
      words >> sprite.x >> sprite.y >> sprite.w >> sprite.h >> sprite.density;
      return Sprite(std::make_shared<const Sprite::Data>(sprite));
    }
    throw std::runtime_error("there is no sprite " + name);
  }

  const Picture& page(const std::string& name) {
    auto [found, isNew] = pages_.try_emplace(name);
    if (isNew) found->second = Picture::readPng(file(name, ".png"));
    return found->second;
  }

 private:
  fs::path data_;
  std::map<std::string, Picture> pages_;
};

struct Corner {
  Vec2 at, pixel;
};

void blend(const Picture& page, Vec2 pixel, Color tint, bool additive, std::uint8_t* to) {
  const float x = std::clamp(pixel.x - 0.5f, 0.f, static_cast<float>(page.width - 1)),
              y = std::clamp(pixel.y - 0.5f, 0.f, static_cast<float>(page.height - 1));
  const int left = static_cast<int>(x), top = static_cast<int>(y);
  const float dx = x - static_cast<float>(left), dy = y - static_cast<float>(top);
  const auto at = [&](int column, int row, int channel) {
    return static_cast<float>(page.pixels[(static_cast<std::size_t>(std::min(row, page.height - 1)) *
                                               static_cast<std::size_t>(page.width) +
                                           static_cast<std::size_t>(std::min(column, page.width - 1))) *
                                              4 +
                                          static_cast<std::size_t>(channel)]);
  };
  float value[4];
  for (int c = 0; c < 4; ++c)
    value[c] = (at(left, top, c) * (1 - dx) + at(left + 1, top, c) * dx) * (1 - dy) +
               (at(left, top + 1, c) * (1 - dx) + at(left + 1, top + 1, c) * dx) * dy;
  const float tints[] = {tint.r * tint.a, tint.g * tint.a, tint.b * tint.a, tint.a};
  const float rest = additive ? 1 : 1 - value[3] * tint.a / 255;
  for (int c = 0; c < 4; ++c)
    to[c] = static_cast<std::uint8_t>(
        std::min(255.f, value[c] * tints[c] + static_cast<float>(to[c]) * rest + 0.5f));
}

void triangle(Picture& target, const Picture& page, Corner a, Corner b, Corner c, Color tint, bool additive) {
  const auto edge = [](Vec2 p, Vec2 q, Vec2 r) {
    return (q.x - p.x) * (r.y - p.y) - (q.y - p.y) * (r.x - p.x);
  };
  float area = edge(a.at, b.at, c.at);
  if (area < 0) std::swap(b, c), area = -area;
  if (area == 0) return;
  // Decides which of two triangles owns a pixel on their common edge.
  const auto owned = [](Vec2 p, Vec2 q) { return p.y == q.y ? q.x > p.x : q.y < p.y; };
  const auto [low, high] = std::minmax({a.at.y, b.at.y, c.at.y});
  const auto [left, right] = std::minmax({a.at.x, b.at.x, c.at.x});
  for (int y = std::max(0, static_cast<int>(low)); y <= std::min(target.height - 1, static_cast<int>(high));
       ++y)
    for (int x = std::max(0, static_cast<int>(left));
         x <= std::min(target.width - 1, static_cast<int>(right)); ++x) {
      const Vec2 point{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f};
      const float first = edge(b.at, c.at, point), second = edge(c.at, a.at, point),
                  third = edge(a.at, b.at, point);
      if (first < 0 || second < 0 || third < 0 || (first == 0 && !owned(b.at, c.at)) ||
          (second == 0 && !owned(c.at, a.at)) || (third == 0 && !owned(a.at, b.at)))
        continue;
      const Vec2 pixel = a.pixel * (first / area) + b.pixel * (second / area) + c.pixel * (third / area);
      blend(page, pixel, tint, additive,
            &target.pixels[(static_cast<std::size_t>(y) * static_cast<std::size_t>(target.width) +
                            static_cast<std::size_t>(x)) *
                           4]);
    }
}

void draw(const Pose& pose, const Affine& place, Sheets& sheets, Picture& target) {
  for (const int index : pose.order()) {
    const SkeletonData::Slot& slot = pose.data().slots[static_cast<std::size_t>(index)];
    const Pose::Slot& now = pose.slots[static_cast<std::size_t>(index)];
    if (now.shown < 0) continue;
    const SkeletonData::Attachment& part = slot.attachments[static_cast<std::size_t>(now.shown)];
    if (!part.sprite) continue;
    const Sprite::Data& sprite = *part.sprite;
    const Vec2 corner{static_cast<float>(sprite.x), static_cast<float>(sprite.y)},
        size{static_cast<float>(sprite.w), static_cast<float>(sprite.h)};
    std::vector<Corner> corners;
    std::vector<int> triangles = part.triangles;
    if (triangles.empty()) {
      const Affine own = place * pose.placed(slot.bone) * part.place;
      for (const Vec2 share : {Vec2{0, 0}, Vec2{1, 0}, Vec2{1, 1}, Vec2{0, 1}})
        corners.push_back(
            {own(Vec2{share.x - 0.5f, 0.5f - share.y} * part.sprite.size()), corner + share * size});
      triangles = {0, 1, 2, 0, 2, 3};
    } else {
      for (const SkeletonData::Corner& point : part.corners)
        corners.push_back({place(pose.corner(point)), corner + point.share * size});
    }
    for (std::size_t i = 0; i < triangles.size(); i += 3)
      triangle(target, sheets.page(sprite.name), corners[static_cast<std::size_t>(triangles[i])],
               corners[static_cast<std::size_t>(triangles[i + 1])],
               corners[static_cast<std::size_t>(triangles[i + 2])], now.color, slot.additive);
  }
}

struct Frame {
  std::shared_ptr<const SkeletonData> figure;
  const SkeletonData::Animation* animation;
  float time;
};

void makeStrip(const fs::path& data, const std::string& out, int height, int columns,
               const std::vector<std::string>& names) {
  Sheets sheets(data);
  std::vector<Frame> frames;
  float widest = 1, tallest = 1;
  for (const std::string& name : names) {
    const std::size_t colon = name.find(':');
    const std::string figureName = name.substr(0, colon);
    const std::string path = figureName.find('/') != std::string::npos
                                 ? "bundle:" + figureName + figureName.substr(figureName.rfind('/'))
                                 : "Skeletons/" + figureName;
    const auto figure = SkeletonData::parse(readFile(sheets.file(path, ".skel")), path + ".skel",
                                            [&](const std::string& sprite) { return sheets.find(sprite); });
    widest = std::max(widest, figure->size.x);
    tallest = std::max(tallest, figure->size.y);
    if (colon == std::string::npos) {
      frames.push_back({figure, nullptr, 0});
      continue;
    }
    const SkeletonData::Animation* animation = figure->findAnimation(name.substr(colon + 1));
    if (!animation) throw std::runtime_error("there is no animation " + name);
    for (int i = 0; i < columns; ++i)
      frames.push_back(
          {figure, animation,
           animation->length * static_cast<float>(i) / static_cast<float>(std::max(1, columns - 1))});
  }

  const float scale = static_cast<float>(height) / (tallest * 1.25f);
  const int width = static_cast<int>(widest * 1.25f * scale),
            rows = (static_cast<int>(frames.size()) + columns - 1) / columns;
  Picture picture(width * columns, height * rows);
  for (std::size_t i = 0; i < picture.pixels.size(); i += 4) {
    const bool odd =
        (static_cast<int>(i / 4) % picture.width / width + static_cast<int>(i / 4) / picture.width / height) %
        2;
    const std::uint8_t ground[] = {odd ? std::uint8_t(190) : std::uint8_t(205),
                                   odd ? std::uint8_t(216) : std::uint8_t(228),
                                   odd ? std::uint8_t(205) : std::uint8_t(214), 255};
    std::copy(ground, ground + 4, &picture.pixels[i]);
  }
  for (std::size_t i = 0; i < frames.size(); ++i) {
    Pose pose(frames[i].figure);
    if (frames[i].animation) pose.apply(*frames[i].animation, frames[i].time);
    pose.finish();
    // Standing figures have their origin at their feet, others in their middle. This centres both.
    const int center = frames[i].figure->findBone("p_center");
    const float up = center < 0 ? 0 : frames[i].figure->setup()[static_cast<std::size_t>(center)].ty;
    const int column = static_cast<int>(i) % columns, row = static_cast<int>(i) / columns;
    const Affine place{scale,
                       0,
                       0,
                       -scale,
                       (static_cast<float>(column) + 0.5f) * static_cast<float>(width),
                       (static_cast<float>(row) + 0.5f) * static_cast<float>(height) + up * scale};
    draw(pose, place, sheets, picture);
  }
  picture.writePng(out);
}

}  // namespace

int main(int count, char** values) {
  const std::vector<std::string> words(values + 1, values + count);
  if (words.size() < 5) {
    std::fprintf(stderr, "usage: strip DATA OUT.png HEIGHT COLUMNS FIGURE[:ANIMATION]...\n");
    return 2;
  }
  try {
    makeStrip(words[0], words[1], std::stoi(words[2]), std::max(1, std::stoi(words[3])),
              {words.begin() + 4, words.end()});
  } catch (const std::exception& fault) {
    std::fprintf(stderr, "strip: %s\n", fault.what());
    return 1;
  }
}
