#pragma once
#include <array>
#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Drawable.h"
#include "engine/skeleton/Pose.h"
#include "engine/skeleton/SkeletonData.h"

namespace engine {

// A skeleton file by its resource path. One that is missing or damaged is logged once and shows nothing.
struct SkeletonFile {
  std::string path;
  std::shared_ptr<const SkeletonData> data;
};
template <>
struct TextForm<SkeletonFile> {
  static bool parse(SkeletonFile& value, std::string_view text);
  static std::string print(const SkeletonFile& value) { return value.path; }
};

// Shows an animated figure. Its origin stands on the object's pivot: for a creature, the ground between its
// feet. Animations play on up to three tracks, the later ones over the earlier.
class Skeleton : public Drawable {
 public:
  static constexpr int tracks = 3;

  std::string animation;  // plays from the start, unless somebody has chosen another by then
  bool loop = true;
  float timeScale = 1;
  Color flash{1, 1, 1, 0};  // mixed over the whole figure by its alpha
  FIELDS_AS("skeleton, animation, loop, timeScale, color, flash, raycastTarget", file_, animation, loop,
            timeScale, color, flash, raycastTarget)

  Skeleton();
  const SkeletonData& data() const { return pose_->data(); }
  void setData(std::shared_ptr<const SkeletonData> data);  // as reset()

  // Animations. One that does not exist is logged, and ends at once, so that nobody waits for it for ever.
  void play(std::string_view name, bool looping, int track = 0);
  void queue(std::string_view name, bool looping, int track = 0);  // when the present one, or its turn, ends
  void clear(int track = 0);
  bool has(std::string_view name) const { return data().findAnimation(name) != nullptr; }
  std::string_view current(int track = 0) const;  // empty: none
  void step(float seconds);                       // at once; 0 brings the events of the first moment
  void resetSlots();                              // pictures and colours as set up
  void reset();  // everything as set up, nothing played, all listeners dropped; the tint stays

  // Listeners. They may remove themselves, play on, reset or destroy the skeleton.
  enum class Moment {
    event,     // an animation's own event
    complete,  // an animation has come to its end, also at each turn of a loop
    end,       // one that does not loop has played out; not when it is replaced
  };
  struct Signal {
    Moment moment;
    int track = 0;
    std::string animation, event;
  };
  using Listener = std::function<void(const Signal&)>;
  int on(Moment moment, Listener listener);  // returns its number
  void off(int listener);

  // Slots. False when the slot or its attachment does not exist; "" shows nothing.
  bool attach(std::string_view slot, std::string_view attachment);
  bool hasSlot(std::string_view slot) const { return data().findSlot(slot) >= 0; }
  bool hasAttachment(std::string_view slot, std::string_view attachment) const;

  // Bones by name; nothing when there is none. Set-up and local positions are relative to the parent bone.
  std::optional<Vec2> boneSetup(std::string_view bone) const;
  std::optional<Vec2> boneLocal(std::string_view bone);
  std::optional<Vec2> boneWorld(std::string_view bone);

  void draw(Painter& painter, const Affine& toWorld, Color tint) override;
  std::optional<Vec2> preferredSize() const override { return data().size; }

 protected:
  void copied(const Component& from) override;
  void created() override;
  void started() override;
  void frame() override;

 private:
  struct Playing {
    std::string name;
    const SkeletonData::Animation* animation = nullptr;  // null: does not exist
    bool looping = false;
  };
  struct Track {
    std::deque<Playing> queue;  // the first one plays
    float time = 0;
    float heard = -1;  // events up to here have been sent
    bool over = false;
    int change = 0;  // grows when somebody changes the track: what it had to say then is dropped
  };
  struct Pending {
    Signal signal;
    int change;
  };
  struct Hearing {
    int number;
    Moment moment;
    Listener listener;
  };

  void advance(int track, float seconds, std::vector<Pending>& signals);
  void send(const Pending& pending);
  const Pose& pose();

  SkeletonFile file_;
  std::unique_ptr<Pose> pose_;
  bool stale_ = true;
  std::array<Track, tracks> tracks_;
  std::vector<Hearing> listeners_;
  int lastListener_ = 0;
};

}  // namespace engine
