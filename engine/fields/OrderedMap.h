/*
 * Pairs a list of entries with a hash index that maps each key to its place in that list.
 * Iteration walks the list in insertion order, while lookups by key go through the index. Both
 * members must name the same keys, so adding, erasing and clearing change both.
 */
#pragma once
#include <functional>
#include <initializer_list>
#include <list>
#include <stdexcept>
#include <string>
#include <unordered_map>
#include <utility>

namespace engine {

// A map that keeps the order in which its keys were added, which is the order players see in lists.
// References to an entry stay valid until that entry is erased.
template <class K, class V>
class OrderedMap {
 public:
  using value_type = std::pair<const K, V>;
  using iterator = typename std::list<value_type>::iterator;
  using const_iterator = typename std::list<value_type>::const_iterator;
  using key_type = K;
  using mapped_type = V;

  OrderedMap() = default;
  // A key listed twice keeps its first place and takes the last value: {a, 1}, {b, 2}, {a, 3}
  // gives a = 3, then b = 2.
  OrderedMap(std::initializer_list<value_type> entries) {
    for (const auto& entry : entries) insert_or_assign(entry.first, entry.second);
  }
  // Copied iterators would still point into the other map's list, so the index is built anew from
  // the copied entries.
  OrderedMap(const OrderedMap& other) : entries_(other.entries_) { reindex(); }
  OrderedMap(OrderedMap&& other) noexcept = default;
  OrderedMap& operator=(OrderedMap other) noexcept {
    entries_.swap(other.entries_);
    index_.swap(other.index_);
    return *this;
  }

  iterator begin() { return entries_.begin(); }
  iterator end() { return entries_.end(); }
  const_iterator begin() const { return entries_.begin(); }
  const_iterator end() const { return entries_.end(); }
  std::size_t size() const { return entries_.size(); }
  bool empty() const { return entries_.empty(); }
  void clear() {
    index_.clear();
    entries_.clear();
  }

  bool contains(const K& key) const { return index_.contains(key); }
  iterator find(const K& key) {
    const auto at = index_.find(key);
    return at == index_.end() ? end() : at->second;
  }
  const_iterator find(const K& key) const {
    const auto at = index_.find(key);
    return at == index_.end() ? end() : const_iterator(at->second);
  }
  // The value under the key, or null.
  V* get(const K& key) {
    const auto at = find(key);
    return at == end() ? nullptr : &at->second;
  }
  const V* get(const K& key) const {
    const auto at = find(key);
    return at == end() ? nullptr : &at->second;
  }
  V& at(const K& key) {
    if (V* value = get(key)) return *value;
    throw std::out_of_range("no such key in the map");
  }
  const V& at(const K& key) const { return const_cast<OrderedMap*>(this)->at(key); }

  V& operator[](const K& key) {
    const auto at = index_.find(key);
    if (at != index_.end()) return at->second->second;
    return append(key, V());
  }
  // A new key goes to the end; a known one keeps its place.
  V& insert_or_assign(const K& key, V value) {
    if (V* old = get(key)) return *old = std::move(value);
    return append(key, std::move(value));
  }
  bool erase(const K& key) {
    const auto at = index_.find(key);
    if (at == index_.end()) return false;
    entries_.erase(at->second);
    index_.erase(at);
    return true;
  }
  iterator erase(iterator at) {
    // The index entry goes first, because its key is read from the list entry that the next line
    // destroys.
    index_.erase(at->first);
    return entries_.erase(at);
  }

  // Order counts: the same pairs added in another order compare unequal.
  friend bool operator==(const OrderedMap& a, const OrderedMap& b) { return a.entries_ == b.entries_; }

 private:
  // The key must not be in the map yet: index_ would keep the old place, and the list would gain
  // an entry that no lookup finds.
  V& append(const K& key, V value) {
    entries_.emplace_back(key, std::move(value));
    index_.emplace(key, std::prev(entries_.end()));
    return entries_.back().second;
  }
  void reindex() {
    index_.reserve(entries_.size());
    for (auto at = entries_.begin(); at != entries_.end(); ++at) index_.emplace(at->first, at);
  }

  std::list<value_type> entries_;
  std::unordered_map<K, iterator> index_;
};

}  // namespace engine
