#pragma once
#include <compare>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Geometry.h"
#include "engine/object/Component.h"

namespace engine {

class Painter;

// A sorting layer by its name. The sequence of the layers is data: a name a line in "Text/sorting-layers",
// rear first. Without that file there are "Default" and "UI".
class SortingLayer {
 public:
  SortingLayer() = default;        // the rearmost
  SortingLayer(const char* name);  // throws for an unknown name
  SortingLayer(const std::string& name);
  static std::optional<SortingLayer> find(std::string_view name);
  std::string name() const;
  friend auto operator<=>(SortingLayer, SortingLayer) = default;

 private:
  int index_ = 0;
};
template <>
struct TextForm<SortingLayer> {
  static bool parse(SortingLayer& value, std::string_view text);
  static std::string print(const SortingLayer& value) { return value.name(); }
};

// Where something stands in the one draw order: sorting layer, order in it, then depth, then place in the
// tree.
struct Sorting {
  SortingLayer layer;
  int order = 0;
  friend auto operator<=>(Sorting, Sorting) = default;
};

// What takes part in drawing: drawables, and what rules those below it. The draw order looks for nothing
// else.
class DrawingPart : public Component {
 public:
  enum class Role { drawable, canvas, group, clip };
  const Role role;
  const DrawingPart* drawingPart() const final { return this; }

 protected:
  explicit DrawingPart(Role its) : role(its) {}
};

// What is drawn: pictures, texts, skeletons, particles. It stands where the nearest canvas above puts it, or
// where its own sorting says.
class Drawable : public DrawingPart {
 public:
  Drawable() : DrawingPart(Role::drawable) {}
  Color color;  // tint; every group's alpha above is multiplied in before draw()
  Color shade;  // laid over it by the button that this belongs to: pressed, disabled
  std::optional<Sorting> ownSorting;
  void setSorting(SortingLayer layer, int order) { ownSorting = Sorting{layer, order}; }

  // Touches stop here. Off for decoration.
  bool raycastTarget = true;
  // Whether a point in the object's own coordinates is on it. By default: its rectangle.
  virtual bool hit(Vec2 local) const;

  // `tint` is `color` with the alpha of the groups above; toWorld is the object's.
  virtual void draw(Painter& painter, const Affine& toWorld, Color tint) = 0;

  // Whether nothing behind it can be seen in all of this part of the world. False when that isn't known.
  virtual bool covers(Rect /*world*/) const { return false; }

  // The size it would like, for layouts; nothing when it does not care.
  virtual std::optional<Vec2> preferredSize() const { return {}; }

 protected:
  void copied(const Component& from) override { ownSorting = static_cast<const Drawable&>(from).ownSorting; }
};

// Puts everything below it at one place of the draw order. Canvases may stand inside canvases. Switched off,
// it hides everything below.
class Canvas : public DrawingPart {
 public:
  Canvas() : DrawingPart(Role::canvas) {}
  SortingLayer sortingLayer = "UI";
  int order = 0;
  FIELDS(sortingLayer, order)
};

// Alpha and touches of a whole subtree. `interactable` is the one lock of a screen: a screen that makes
// itself ignore touches for a while holds a token (lock()) that lets go on every way out.
class CanvasGroup : public DrawingPart {
 public:
  CanvasGroup() : DrawingPart(Role::group) {}
  float alpha = 1;
  bool interactable = true;    // false: buttons below do not answer, but still stop touches
  bool blocksRaycasts = true;  // false: touches pass through
  FIELDS(alpha, interactable, blocksRaycasts)

  // Deaf while any token lives. Tokens may outlive the group.
  class Lock {
   public:
    Lock() = default;
    Lock(Lock&& other) noexcept;
    Lock& operator=(Lock&& other) noexcept;
    ~Lock() { release(); }
    void release();
    explicit operator bool() const { return held_; }

   private:
    friend class CanvasGroup;
    Ref<CanvasGroup> group_;
    std::string owner_;
    bool held_ = false;
  };
  Lock lock(std::string owner);
  bool blocked() const { return !interactable || !owners_.empty(); }
  const std::vector<std::string>& lockedBy() const { return owners_; }

 private:
  std::vector<std::string> owners_;
};

// Cuts off what its children draw outside its rectangle, and their touches.
class ClipRect : public DrawingPart {
 public:
  ClipRect() : DrawingPart(Role::clip) {}
};

}  // namespace engine
