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

// A skeleton file by its resource path. A missing or damaged file is logged once, and the figure stays
// invisible.
struct SkeletonFile {
  std::string path;
  std::shared_ptr<const SkeletonData> data;
};
template <>
struct TextForm<SkeletonFile> {
  static bool parse(SkeletonFile& value, std::string_view text);
  static std::string print(const SkeletonFile& value) { return value.path; }
};

// Shows an animated figure. Its origin is the object's pivot; for a creature, that is the ground between its
// feet. Animations play on up to three tracks; later tracks override earlier ones.
class Skeleton : public Drawable {
 public:
  static constexpr int tracks = 3;

  std::string animation;  // plays from the start, unless another animation was started before that
  bool loop = true;
  float timeScale = 1;
  Color flash{1, 1, 1, 0};  // mixed over the whole figure, by the colour's alpha
  FIELDS_AS("skeleton, animation, loop, timeScale, color, flash, raycastTarget", file_, animation, loop,
            timeScale, color, flash, raycastTarget)

  Skeleton();
  const SkeletonData& data() const { return pose_->data(); }
  void setData(std::shared_ptr<const SkeletonData> data);  // also calls reset()

  // Animations. An unknown name is logged and its animation ends at once, so that nobody waits for its end
  // for ever.
  void play(std::string_view name, bool looping, int track = 0);
  // Plays after what is in the queue; a looping animation ends at its next turn.
  void queue(std::string_view name, bool looping, int track = 0);
  void clear(int track = 0);
  bool has(std::string_view name) const { return data().findAnimation(name) != nullptr; }
  std::string_view current(int track = 0) const;  // empty when nothing plays
  // Advances at once; step(0) sends the events of the first moment.
  void step(float seconds);
  void resetSlots();  // puts pictures and colours back to the set-up
  void reset();       // everything back to the set-up, animations stopped, listeners removed; the tint stays

  // Listeners. A listener may remove itself, start animations, and reset or destroy the skeleton.
  enum class Moment {
    event,     // an event named in the animation
    complete,  // the animation has reached its end; in a loop, at every turn
    end,       // an animation without loop has finished; not when it was replaced
  };
  struct Signal {
    Moment moment;
    int track = 0;
    std::string animation, event;
  };
  using Listener = std::function<void(const Signal&)>;
  int on(Moment moment, Listener listener);  // returns an id for off()
  void off(int listener);

  // Slots. attach() returns false when the slot or its attachment does not exist; the attachment "" empties
  // the slot.
  bool attach(std::string_view slot, std::string_view attachment);
  bool hasAttachment(std::string_view slot, std::string_view attachment) const;

  // Bones by name; nothing when there is no such bone. Set-up and local positions are relative to the parent
  // bone.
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
    const SkeletonData::Animation* animation = nullptr;  // null when the name is unknown
    bool looping = false;
  };
  struct Track {
    std::deque<Playing> queue;  // the first one is playing
    float time = 0;
    float heard = -1;  // events up to this time have been sent
    bool over = false;
    int change = 0;  // counts changes of the track by callers; signals from before a change are dropped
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
