#pragma once
#include <optional>
#include <string>

#include "engine/draw/Geometry.h"
#include "engine/object/Component.h"

namespace engine {

class Painter;

// Where something stands in the one draw order: sorting layer, order in it, then depth, then place in the
// tree. The sequence of the layers is data ("Settings/sorting-layers").
struct Sorting {
  int layer = 0;
  int order = 0;
  friend bool operator==(Sorting, Sorting) = default;
};
int sortingLayer(std::string_view name);  // throws for an unknown name
void setSortingLayers(const std::vector<std::string>& rearToFront);

// What is drawn: pictures, texts, skeletons, particles. It stands where the nearest canvas above puts it, or
// where its own sorting says.
class Drawable : public Component {
 public:
  Color color;  // tint; every group's alpha above is multiplied in before draw()
  std::optional<Sorting> ownSorting;
  void setSorting(std::string_view layer, int order) { ownSorting = Sorting{sortingLayer(layer), order}; }

  // Touches stop here. Off for decoration.
  bool raycastTarget = true;
  // Whether a point in the object's own coordinates is on it. By default: its rectangle.
  virtual bool hit(Vec2 local) const;

  // `tint` is `color` with the alpha of the groups above; toWorld is the object's.
  virtual void draw(Painter& painter, const Affine& toWorld, Color tint) = 0;

  // The size it would like, for layouts; nothing when it does not care.
  virtual std::optional<Vec2> preferredSize() const { return {}; }
};

// Puts everything below it at one place of the draw order. Canvases may stand inside canvases.
class Canvas : public Component {
 public:
  std::string sortingLayer = "UI";
  int order = 0;
  FIELDS(sortingLayer, order)
};

// Alpha and touches of a whole subtree. `interactable` is the one lock of a screen: a screen that makes
// itself deaf for a while holds a token (lock()) that lets go on every way out.
class CanvasGroup : public Component {
 public:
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
  bool deaf() const { return !interactable || !owners_.empty(); }
  const std::vector<std::string>& lockedBy() const { return owners_; }

 private:
  std::vector<std::string> owners_;
};

// Cuts off what its children draw outside its rectangle, and their touches.
class ClipRect : public Component {};

}  // namespace engine
