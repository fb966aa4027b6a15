// The official titles that a player can earn at a portal: their conditions and their effects.
#include <fmt/format.h>

#include "game/audio_fx/SoundManager.h"
#include "game/core/GameManager.h"
#include "game/portal/lists/RowList.h"
#include "game/ui/widgets/Tabs.h"
#include "game/ui/widgets/UINumber.h"

namespace Orvane {
namespace {

// Lists the effects of a title: two on the first line, the shorter waiting time always on a line of its own.
std::string descriptionOf(const MasterPortalOfficialInfo& title) {
  std::string text;
  int parts = 0;
  const auto add = [&](const std::string& part, bool ownLine = false) {
    if (parts > 0) text += "、";
    if (parts > 1 || ownLine) text += "\n";
    text += part;
    ++parts;
  };
  if (title.battleBonus > 0) add(fmt::format("参加者の攻撃力＋{}％", title.battleBonus));
  if (title.dropBonus > 0) add(fmt::format("レアアイテムドロップ率＋{}％", title.dropBonus));
  if (title.searchBonus >= 1) add(fmt::format("探索回数＋{}", title.searchBonus));
  if (title.cooldownReduce >= 1) add(fmt::format("探索時の待ち時間{}分短縮", title.cooldownReduce), true);
  return text;
}

// The row of one title.
class PortalPositionElement : public Component {
 public:
  Ref<Text> textName, textCount, textContribution, textDescription;
  Ref<Object> ornament;  // shown only in the first row
  FIELDS(textName, textCount, textContribution, textDescription, ornament)

  void SetPortalPositionData(const MasterPortalOfficialInfo& record) {
    textName->text = record.name;
    textCount->text = UINumber::grouped(record.totalCheckIn);
    textContribution->text = UINumber::grouped(record.contribution);
    textDescription->text = descriptionOf(record);
    constexpr float aboveAndBelow = 76;
    object().setSize({object().size().x, aboveAndBelow + textDescription->preferredHeight()});
  }
};

// The screen, with a tab for each class of titles.
class PortalPositionConditions : public Component {
 public:
  enum POSITION_TYPE { LOW, HIGH, HONOR };
  std::vector<Ref<RowList>> lists;  // by type
  Ref<TabSwitch> tabs;
  Ref<Text> searchTitle, contributionTitle;
  FIELDS(lists, tabs, searchTitle, contributionTitle)

  void onTab(int type) {
    playSE("SE-5FIELD_TAP");
    OnViewChange(type);
  }
  void operations(Operations& list) override { OPERATION(onTab) }

 protected:
  void started() override {
    std::vector<const MasterPortalOfficialInfo*> titles[3];
    for (const auto& [id, title] : *game().master.dicPortalOfficialInfo)
      if (title.isLowOffical() || title.isHighOffical() || title.isHonorOffical())
        titles[title.isLowOffical() ? LOW : title.isHighOffical() ? HIGH : HONOR].push_back(&title);
    for (std::size_t type = LOW; type <= HONOR; ++type)
      lists.at(type)->fill(titles[type].size(), [own = titles[type]](Object& row, std::size_t i) {
        row.get<PortalPositionElement>().SetPortalPositionData(*own[i]);
        row.get<PortalPositionElement>().ornament->setActive(i == 0);
      });
    OnViewChange(LOW);
  }

 private:
  void OnViewChange(int type) {
    tabs->SetTabActive(type);
    for (std::size_t i = 0; i < lists.size(); ++i) lists[i]->object().setActive(static_cast<int>(i) == type);
    searchTitle->text = type == HONOR ? "探索回数/週" : "探索回数";
    contributionTitle->text = type == HONOR ? "貢献度/週" : "貢献度";
  }
};

}  // namespace

COMPONENT(PortalPositionElement)
COMPONENT(PortalPositionConditions)

}  // namespace Orvane
