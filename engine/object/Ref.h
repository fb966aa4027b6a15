#pragma once
#include <concepts>
#include <cstdint>
#include <stdexcept>
#include <type_traits>

namespace engine {

// Base class of everything that a Ref can refer to: scene objects and components.
class Entity {
 public:
  Entity();
  Entity(const Entity&) = delete;
  Entity& operator=(const Entity&) = delete;
  virtual ~Entity();

 protected:
  // Makes every Ref to this object read as gone.
  void retire() noexcept;

 private:
  template <class>
  friend class Ref;
  static Entity* find(std::uint32_t slot, std::uint32_t generation) noexcept;
  static std::uint32_t generation(std::uint32_t slot) noexcept;
  static constexpr std::uint32_t none = ~0u;
  std::uint32_t slot_;
};

// A weak reference to a scene object or component. It reads as false once its target is gone (from the end of
// the frame in which the target was destroyed), and throws when used after that. For the frame thread only.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object)
      : slot_(object ? static_cast<const Entity*>(object)->slot_ : 0),
        generation_(object && slot_ != Entity::none ? Entity::generation(slot_) : 0) {}
  Ref(T& object) : Ref(&object) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Ref(Ref<U> other)
      : slot_(other.slot_), generation_(other.generation_) {}

  T* get() const noexcept { return static_cast<T*>(Entity::find(slot_, generation_)); }
  explicit operator bool() const noexcept { return get() != nullptr; }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (T* object = get()) return *object;
    throw std::logic_error(generation_ ? "use of an object that is gone" : "use of an empty reference");
  }
  friend bool operator==(Ref, Ref) = default;

 private:
  template <class>
  friend class Ref;
  std::uint32_t slot_ = 0, generation_ = 0;
};

}  // namespace engine
