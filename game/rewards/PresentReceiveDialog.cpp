/*
 * Opens the summary dialog for a receipt and fills its body with one line for each kind of result.
 * open() creates the dialog first, because the component that writes the lines lives in the opened
 * body. Counts of zero give no line.
 */
#include "game/rewards/PresentReceiveDialog.h"
#include "game/core/GameManager.h"
#include "game/ui/texts/Wording.h"
#include "game/ui/widgets/CountLine.h"

using namespace Orvane;

COMPONENT(PresentReceiveDialog)

UIDialog* PresentReceiveDialog::open(const Receipt& receipt) {
  Dialog summary(UIDialog::MEDIUM);
  summary.dark().key("present_received").head("プレゼントうけとり").ok(UIPageFooter::ENTER);
  UIDialog* dialog = summary.body(Template("Prefabs/UI/MainMenu/Present/PresentReceiveWindow")).open();
  if (dialog) summary.openedBody()->get<PresentReceiveDialog>().CreateRecivedItemList(receipt);
  return dialog;
}

void PresentReceiveDialog::CreateRecivedItemList(const Receipt& receipt) {
  // First what could not be received, because the player may want to act on it.
  const std::pair<const char*, int> missing[] = {{"持ちきれず、のこしたもの", receipt.failed_counts},
                                                 {"期限が切れていたもの", receipt.expired_counts}};
  for (const auto& [why, count] : missing)
    if (count > 0) addLine("<color=#e03c4a>" + std::string(why) + "</color>", std::to_string(count) + "件");

  for (const auto& [category, count] : receipt.received_summary) {
    const MasterItemRecieveType* type = game().master.dicItemRecieveType->get(category);
    // Monsters are left out here because they are counted by their fate below; a category without
    // a master entry is left out too.
    if (type && category != static_cast<int>(ITEMTYPE::MONSTER))
      addLine(type->typeName, "×" + std::to_string(count));
  }

  struct Fate {
    const char* name;
    int count = 0;
  };
  // The order has to match the indices 0 to 3 chosen in the loop below.
  Fate fates[] = {
      {"新規入手モンスター"}, {"合成されたモンスター"}, {"売却されたモンスター"}, {"入手モンスター"}};
  // The first match wins, so a monster that is both new and merged counts once, as new.
  for (const auto& monster : receipt.received_monsters)
    ++fates[monster.is_new ? 0 : monster.eaten ? 1 : monster.sold ? 2 : 3].count;
  for (const Fate& fate : fates)
    if (fate.count > 0) addLine(fate.name, std::to_string(fate.count) + "体");

  // The total is the receipt's own count, not a sum of the lines, which can leave out unknown
  // categories.
  m_message->text =
      "ごうけい" + inGold(std::to_string(receipt.received_counts) + "件") + "のプレゼントを\nうけとりました!";
}

void PresentReceiveDialog::addLine(const std::string& name, const std::string& number) {
  CountLine::add(m_line, *m_content, name, number);
}
