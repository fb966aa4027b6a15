#pragma once
#include "game/net/api/PresentCalls.h"
#include "game/ui/dialogs/UIDialog.h"

// The summary after several presents: amounts by kind, what happened to the monsters, and how many presents
// could not be received.
class PresentReceiveDialog : public Component {
 public:
  using Receipt = Orvane::Net::Api::ReceivePresent::Response;

  Ref<Object> m_content;
  Ref<Text> m_message;
  Template m_line;
  FIELDS(m_content, m_message, m_line)

  static UIDialog* open(const Receipt& receipt);

 private:
  void CreateRecivedItemList(const Receipt& receipt);
  void addLine(const std::string& name, const std::string& number);
};
