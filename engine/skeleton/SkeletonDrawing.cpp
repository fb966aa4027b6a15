/*
 * Draws a figure's current pose as textured triangles, joining neighbouring parts into one painter
 * call. Skeleton::draw walks the slots in the pose's order and hands the corners of each visible
 * part to a Batch. The batch gathers them until the texture or the blending changes, then sends
 * them off, and its destructor sends the rest. The gathered lists are static, so each flush has to
 * leave them empty for the next batch.
 */
#include <algorithm>
#include <cmath>

#include "engine/draw/Painter.h"
#include "engine/skeleton/Skeleton.h"

namespace engine {

namespace {

// Collects the parts of a figure, so that a figure whose sprites share one texture is drawn by one call.
class Batch {
 public:
  explicit Batch(Painter& painter) : painter_(painter) {}
  ~Batch() { flush(); }

  // `shrinking`: how many texture pixels fall on one window pixel.
  void begin(const Texture& texture, float shrinking, bool additive) {
    if (page_ == &texture && additive_ == additive) return;
    flush();
    page_ = texture_ = &texture;
    additive_ = additive;
    // With `shrinking` 4 the loop runs twice (4, 2, then 1), so texture_ is the half of the half
    // and share_ is 0.25. add() multiplies pixel positions by share_ to make them fit that copy.
    for (share_ = 1; shrinking > 1.5f; shrinking /= 2, share_ /= 2) texture_ = &texture_->half();
  }
  int add(Vec2 world, Vec2 pixel, Color tint) {
    vertices().push_back({world, pixel * share_, tint});
    return static_cast<int>(vertices().size()) - 1;
  }
  void triangle(int a, int b, int c) { indices().insert(indices().end(), {a, b, c}); }

 private:
  // Shared by all figures to save allocations; only one thread draws.
  static std::vector<Painter::Vertex>& vertices() {
    static std::vector<Painter::Vertex> list;
    return list;
  }
  static std::vector<int>& indices() {
    static std::vector<int> list;
    return list;
  }
  void flush() {
    if (!indices().empty()) {
      painter_.setAdditive(additive_);
      painter_.triangles(*texture_, vertices(), indices());
      painter_.setAdditive(false);
    }
    vertices().clear();
    indices().clear();
  }

  Painter& painter_;
  const Texture* page_ = nullptr;
  const Texture* texture_ = nullptr;  // page_, or a smaller copy of it
  float share_ = 1;
  bool additive_ = false;
};

}  // namespace

void Skeleton::draw(Painter& painter, const Affine& toWorld, Color tint) {
  const Pose& now = pose();
  // Pixels for each unit.
  const float scale = std::max(std::hypot(toWorld.a, toWorld.b) * painter.pixelsPerUnit(), 0.05f);
  if (flash.a > 0) painter.setFlash(flash);
  {
    // This block ends before the flash is reset, because the last triangles go out in the batch's
    // destructor and still need it.
    Batch batch(painter);
    for (const int index : now.order()) {
      const SkeletonData::Slot& slot = data().slots[static_cast<std::size_t>(index)];
      const Pose::Slot& shown = now.slots[static_cast<std::size_t>(index)];
      const Color color = shown.color * tint;
      if (shown.shown < 0 || color.a <= 0) continue;
      const SkeletonData::Attachment& part = slot.attachments[static_cast<std::size_t>(shown.shown)];
      if (!part.sprite || !part.sprite->texture) continue;
      const Sprite::Data& sprite = *part.sprite;
      const Vec2 corner{static_cast<float>(sprite.x), static_cast<float>(sprite.y)},
          pixels{static_cast<float>(sprite.w), static_cast<float>(sprite.h)};
      batch.begin(*sprite.texture, sprite.density / scale, slot.additive);

      if (part.triangles.empty()) {
        const Affine place = toWorld * now.placed(slot.bone) * part.place;
        const Vec2 half = part.sprite.size() / 2;
        // The upper corner (+half.y) gets the sprite's first pixel row, since texture rows count
        // downwards while y grows upwards.
        const int first = batch.add(place({-half.x, half.y}), corner, color);
        batch.add(place(half), corner + Vec2{pixels.x, 0}, color);
        batch.add(place({half.x, -half.y}), corner + pixels, color);
        batch.add(place({-half.x, -half.y}), corner + Vec2{0, pixels.y}, color);
        batch.triangle(first, first + 1, first + 2);
        batch.triangle(first, first + 2, first + 3);
      } else {
        // Triangles count corners from 0 within their mesh, but the batch may already hold other
        // parts: after one picture `first` is 4, and triangle 0 1 2 becomes 4 5 6.
        int first = -1;
        for (const SkeletonData::Corner& point : part.corners) {
          const int added = batch.add(toWorld(now.corner(point)), corner + point.share * pixels, color);
          if (first < 0) first = added;
        }
        for (std::size_t i = 0; i < part.triangles.size(); i += 3)
          batch.triangle(first + part.triangles[i], first + part.triangles[i + 1],
                         first + part.triangles[i + 2]);
      }
    }
  }
  if (flash.a > 0) painter.setFlash({0, 0, 0, 0});
}

}  // namespace engine
