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

// A sorting layer by its name. The file "Text/sorting-layers" lists the layers, one on each line, rear first.
// Without that file there are "Default" and "UI".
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

// The place in the draw order: first the sorting layer, then the order in that layer. Depth and the place in
// the tree decide between equals.
struct Sorting {
  SortingLayer layer;
  int order = 0;
  friend auto operator<=>(Sorting, Sorting) = default;
};

// Base class of everything that the draw order looks at: drawables, and the canvases, groups and clips that
// affect the drawables below them.
class DrawingPart : public Component {
 public:
  enum class Role { drawable, canvas, group, clip };
  const Role role;
  const DrawingPart* drawingPart() const final { return this; }

 protected:
  explicit DrawingPart(Role its) : role(its) {}
};

// Base class of what can be seen: pictures, texts, skeletons, particles. The nearest canvas above gives its
// place in the draw order, unless it has a sorting of its own.
class Drawable : public DrawingPart {
 public:
  Drawable() : DrawingPart(Role::drawable) {}
  Color color;  // tint; draw() gets it multiplied by the alpha of the groups above
  Color shade;  // second tint, set by the button that the drawable belongs to: pressed, disabled
  std::optional<Sorting> ownSorting;
  void setSorting(SortingLayer layer, int order) { ownSorting = Sorting{layer, order}; }

  // Whether touches stop here. Off for decoration.
  bool raycastTarget = true;
  // Whether a point, in the object's own coordinates, lies on the drawable. By default: on the object's
  // rectangle.
  virtual bool hit(Vec2 local) const;

  // `tint` is `color` times `shade`, with the alpha of the groups above; `toWorld` is the object's placement.
  virtual void draw(Painter& painter, const Affine& toWorld, Color tint) = 0;

  // Whether the drawable hides everything behind it in this part of the world. False when that is not known.
  virtual bool covers(Rect /*world*/) const { return false; }

  // The size that layouts should give the object; nothing when any size will do.
  virtual std::optional<Vec2> preferredSize() const { return {}; }

 protected:
  void copied(const Component& from) override { ownSorting = static_cast<const Drawable&>(from).ownSorting; }
};

// Gives everything below its object one place in the draw order. Canvases may be nested. A canvas that is
// switched off hides everything below it.
class Canvas : public DrawingPart {
 public:
  Canvas() : DrawingPart(Role::canvas) {}
  SortingLayer sortingLayer = "UI";
  int order = 0;
  FIELDS(sortingLayer, order)
};

// Sets alpha and touch behaviour of a whole subtree. To ignore touches for a while, a screen holds a token
// from lock(), which unlocks the group when it is destroyed, however the screen's work ends.
class CanvasGroup : public DrawingPart {
 public:
  CanvasGroup() : DrawingPart(Role::group) {}
  float alpha = 1;
  bool interactable = true;    // false: buttons below don't react, but still stop touches
  bool blocksRaycasts = true;  // false: touches pass through
  FIELDS(alpha, interactable, blocksRaycasts)

  // Controls below the group don't react while any token lives. A token may outlive the group.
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

// Hides what its children draw outside its rectangle, and ignores touches there.
class ClipRect : public DrawingPart {
 public:
  ClipRect() : DrawingPart(Role::clip) {}
};

}  // namespace engine
