#pragma once
#include <algorithm>
#include <vector>

namespace Orvane {

// A list that remembers which entry is selected. The selected index does not change when entries are added or
// removed. Functions that return an entry return T() when there is none.
template <class T>
class SelectableList : public std::vector<T> {
 public:
  SelectableList() = default;
  SelectableList(const SelectableList&) = default;
  SelectableList& operator=(const SelectableList&) = default;
  virtual ~SelectableList() = default;

  int Count() const { return static_cast<int>(this->size()); }
  int GetCurrentIndex() const { return currentIndex_; }
  bool isSelected() const { return currentIndex_ >= 0; }
  bool isFirst() const { return currentIndex_ == 0; }
  bool isLast() const { return currentIndex_ + 1 >= Count(); }

  T GetSelectedEntry() const { return entry(currentIndex_); }
  T GetNextEntry(bool isLoop) const { return entry(next(isLoop)); }
  T GetPrevEntry(bool isLoop) const { return entry(previous(isLoop)); }

  void SetCurrentIndex(int index) {  // a negative index selects nothing
    if (index < Count()) currentIndex_ = index;
  }
  void SetCurrentEntry(const T& obj) {
    SetCurrentIndex(static_cast<int>(std::find(this->begin(), this->end(), obj) - this->begin()));
  }
  void Unselect() { currentIndex_ = none; }
  void SetFirst() { select(0); }
  void SetLast() { select(Count() - 1); }
  virtual void Next(bool isLoop) { select(next(isLoop)); }
  virtual void Prev(bool isLoop) { select(previous(isLoop)); }

 private:
  static constexpr int none = -1;

  int next(bool isLoop) const {
    return !isSelected() ? none : !isLast() ? currentIndex_ + 1 : isLoop ? 0 : none;
  }
  int previous(bool isLoop) const { return isFirst() && isLoop ? Count() - 1 : currentIndex_ - 1; }
  T entry(int index) const { return index >= 0 && index < Count() ? (*this)[index] : T(); }
  void select(int index) {
    if (index >= 0) SetCurrentIndex(index);
  }

  int currentIndex_ = none;
};

}  // namespace Orvane
