/*
 * Declares the menu that owns both present lists. Rows enter either list through addRow(), and
 * receive() starts the coroutine that moves them from the waiting side to the history.
 */
#pragma once
#include "game/net/api/PresentCalls.h"
#include "game/ui/widgets/UIListViewBase.h"

// The present box: waiting presents on the left, received ones on the right. Receiving is in
// PresentReceipt.cpp.
class PresentMenuManager : public UIListViewBase<PresentMenuManager> {
 public:
  using PresentBoxInfo = Orvane::Net::Api::PresentData;
  using Presents = std::vector<PresentBoxInfo>;
  using Receipt = Orvane::Net::Api::ReceivePresent::Response;

  Ref<Button> GetAllPresentButton;
  Ref<Object> noPresentText, noHistoryText;
  FIELDS_OF(ListView, GetAllPresentButton, noPresentText, noHistoryText)

  // Shows both lists and fades in.
  void show(const Presents& open, Presents history);
  // Returns at once, while the call and its dialogs go on in ReceivePresentAsync().
  void receive(std::vector<std::int64_t> ids);
  void OnViewChange(bool value) override;

 protected:
  Step<> Initialize() override;

 private:
  // The number of presents requested for each list.
  static constexpr int presentListCount = 30, historyListCount = 100;

  void showOpen(const Presents& open);
  Step<> showHistory(Presents history);
  Object& addRow(const PresentBoxInfo& present, bool open);
  void UpdateButtonStatus();
  void OnPresentAllReceive();
  void moveToHistory(const Presents& received);
  Step<> RecievePresentList();
  void HidePresentMenu(bool hide);

  // PresentReceipt.cpp
  Step<> ReceivePresentAsync(std::vector<std::int64_t> ids);
  // Keeps using `receipt` after waits, so the caller has to keep the reply alive until this ends.
  Step<> showNewMonsters(const Receipt* receipt);

  // Set by show(); makes Initialize() skip its own fetch.
  bool shown_ = false;
};
