/*
 * Plays queued animations on a figure, reports their events and computes its pose on demand.
 * step() moves the tracks on through advance(), which only collects signals; send() calls the
 * listeners once all tracks have moved. Changes to the tracks set stale_, and pose() then rebuilds
 * the bones. The queued animations are pointers into the data that pose_ holds, so data and tracks
 * have to change together.
 */
#include "engine/skeleton/Skeleton.h"

#include <algorithm>
#include <cmath>

#include "engine/object/World.h"

namespace engine {

COMPONENT(Skeleton)

namespace {

// A single root bone, shared by the figures without data, so that pose_ is never null and data()
// always works.
const std::shared_ptr<const SkeletonData>& nothing() {
  static const std::shared_ptr<const SkeletonData> data = [] {
    SkeletonData empty;
    empty.bones.emplace_back().name = "root";
    return std::make_shared<const SkeletonData>(std::move(empty));
  }();
  return data;
}

}  // namespace

Skeleton::Skeleton() : pose_(std::make_unique<Pose>(nothing())) {}

void Skeleton::copied(const Component& from) {
  Drawable::copied(from);
  const auto& other = static_cast<const Skeleton&>(from);
  // The new pose shares the same data, so the animation pointers in the copied tracks stay valid.
  // Listeners are not copied here.
  pose_ = std::make_unique<Pose>(*other.pose_);
  tracks_ = other.tracks_;
}

void Skeleton::created() {
  // setData() would stop the tracks, so it is left out when the pose already uses this data.
  if (file_.data && file_.data.get() != &data()) setData(file_.data);
}

void Skeleton::started() {
  if (!animation.empty() &&
      std::all_of(tracks_.begin(), tracks_.end(), [](const Track& track) { return track.queue.empty(); }))
    play(animation, loop);
}

void Skeleton::setData(std::shared_ptr<const SkeletonData> data) {
  pose_ = std::make_unique<Pose>(data ? std::move(data) : nothing());
  // The tracks still point to animations of the former data, so they must be cleared.
  reset();
}

void Skeleton::play(std::string_view name, bool looping, int track) {
  clear(track);
  queue(name, looping, track);
}

void Skeleton::queue(std::string_view name, bool looping, int track) {
  const SkeletonData::Animation* found = data().findAnimation(name);
  if (!found)
    world().fault(
        this, "play",
        std::make_exception_ptr(std::invalid_argument("the skeleton \"" + data().name +
                                                      "\" has no animation \"" + std::string(name) + "\"")));
  // An unknown name is queued without an animation and never loops. advance() takes its length as
  // 0 and so sends complete and end as soon as it gets to it.
  tracks_.at(static_cast<std::size_t>(track)).queue.push_back({std::string(name), found, looping && found});
  stale_ = true;
}

void Skeleton::clear(int track) {
  Track& target = tracks_.at(static_cast<std::size_t>(track));
  // The count outlives the old Track; its new value makes send() drop signals collected before.
  const int change = target.change + 1;
  target = Track();
  target.change = change;
  stale_ = true;
}

std::string_view Skeleton::current(int track) const {
  const Track& asked = tracks_.at(static_cast<std::size_t>(track));
  return asked.queue.empty() ? std::string_view() : asked.queue.front().name;
}

void Skeleton::resetSlots() {
  pose_->resetSlots();
  stale_ = true;
}

void Skeleton::reset() {
  for (int track = 0; track < tracks; ++track) clear(track);
  listeners_.clear();
  flash.a = 0;
  resetSlots();
}

void Skeleton::frame() { step(world().frameSeconds() * timeScale); }

void Skeleton::step(float seconds) {
  std::vector<Pending> signals;
  for (int track = 0; track < tracks; ++track) advance(track, seconds, signals);
  stale_ = true;
  // Listeners run last because they may clear a queue, while advance() holds a reference to its
  // first entry.
  for (const Pending& pending : signals) send(pending);
}

void Skeleton::advance(int number, float seconds, std::vector<Pending>& signals) {
  Track& track = tracks_[static_cast<std::size_t>(number)];
  if (track.queue.empty() || track.over) return;
  track.time += seconds;
  // One step may pass several ends. A loop of 1 s that stands at 0.9 and advances by 0.3 sends the
  // events up to 1.2, then complete, goes back to 0.2 and sends the events up to there.
  while (true) {
    const Playing& playing = track.queue.front();
    const auto say = [&](Moment moment, const std::string& event) {
      signals.push_back({{moment, number, playing.name, event}, track.change});
    };
    const float length = playing.animation ? playing.animation->length : 0;
    if (playing.animation)
      for (const SkeletonData::Event& event : playing.animation->events)
        if (event.time > track.heard && event.time <= track.time) say(Moment::event, event.name);
    track.heard = track.time;
    if (track.time < length) return;

    say(Moment::complete, {});
    if (!playing.looping) say(Moment::end, {});
    const bool followed = track.queue.size() > 1;
    if (!followed && !playing.looping) {
      track.over = true;  // stays in its last pose
      return;
    }
    track.time -= length;
    // Below 0, so that an event at time 0 is sent in the new round too.
    track.heard = -1;
    // After this, playing refers to a destroyed entry; the next round takes the new front.
    if (followed) track.queue.pop_front();
    if (length <= 0 && !followed) return;  // a loop without length turns once a step
  }
}

// Calls the listeners of a signal. They may change anything here, including the list of listeners and the
// track that sent the signal.
void Skeleton::send(const Pending& pending) {
  // The numbers are gathered first, because listeners_ may change during the calls: removed
  // listeners are skipped, and new ones don't get this signal.
  std::vector<int> asked;
  for (const Hearing& hearing : listeners_)
    if (hearing.moment == pending.signal.moment) asked.push_back(hearing.number);
  for (const int number : asked) {
    if (tracks_[static_cast<std::size_t>(pending.signal.track)].change != pending.change) return;
    const auto found = std::find_if(listeners_.begin(), listeners_.end(),
                                    [number](const Hearing& hearing) { return hearing.number == number; });
    if (found == listeners_.end()) continue;
    // A copy, because off() called from the listener would destroy the function while it runs.
    const Listener listener = found->listener;
    world().guard(this, "skeleton listener", [&] { listener(pending.signal); });
  }
}

int Skeleton::on(Moment moment, Listener listener) {
  // Numbers go on after reset(), so an old id doesn't remove a newer listener.
  listeners_.push_back({++lastListener_, moment, std::move(listener)});
  return lastListener_;
}

void Skeleton::off(int listener) {
  std::erase_if(listeners_, [listener](const Hearing& hearing) { return hearing.number == listener; });
}

bool Skeleton::attach(std::string_view slot, std::string_view attachment) {
  const int index = data().findSlot(slot);
  if (index < 0) return false;
  const int shown = data().slots[static_cast<std::size_t>(index)].find(attachment);
  if (shown < 0 && !attachment.empty()) return false;
  pose();  // applies the animations first, so that they don't overwrite this attachment
  pose_->slots[static_cast<std::size_t>(index)].shown = shown;
  return true;
}

bool Skeleton::hasAttachment(std::string_view slot, std::string_view attachment) const {
  const int index = data().findSlot(slot);
  return index >= 0 && data().slots[static_cast<std::size_t>(index)].find(attachment) >= 0;
}

std::optional<Vec2> Skeleton::boneSetup(std::string_view bone) const {
  const int index = data().findBone(bone);
  if (index < 0) return {};
  return data().bones[static_cast<std::size_t>(index)].position;
}

std::optional<Vec2> Skeleton::boneLocal(std::string_view bone) {
  const int index = data().findBone(bone);
  if (index < 0) return {};
  return pose().local(index);
}

std::optional<Vec2> Skeleton::boneWorld(std::string_view bone) {
  const int index = data().findBone(bone);
  if (index < 0) return {};
  return object().toWorld()(pose().placed(index)({0, 0}));
}

// The pose is only computed when it is read, so that hidden figures cost nothing.
const Pose& Skeleton::pose() {
  if (!stale_) return *pose_;
  stale_ = false;
  // Starting from the set-up keeps a cleared track from leaving traces in the bones. The tracks
  // follow in rising order, so that later ones override. A track at 1.3 s of a 1 s animation shows
  // the pose at 1 s.
  pose_->reset();
  for (const Track& track : tracks_)
    if (!track.queue.empty() && track.queue.front().animation)
      pose_->apply(*track.queue.front().animation,
                   std::min(track.time, track.queue.front().animation->length));
  pose_->finish();
  return *pose_;
}

}  // namespace engine
