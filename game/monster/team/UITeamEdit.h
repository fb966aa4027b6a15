#pragma once
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "game/base/Engine.h"
#include "game/base/MENUTYPE.h"
#include "game/data/player/UserDeckInfo.h"
#include "game/monster/team/TeamPlates.h"

// The player's teams, one at a time: their members, names and settings, and which is the main one. It loads
// them when it opens, and saves them when it is left after a change.
class UITeamEdit : public Component {
 public:
  void SetSelectDeckIndex(int index);  // the team to show first; before it starts
  void InitDeckInfo();                 // builds the screen from the teams as the game has them, and shows it

  Ref<Object> m_paramObject;  // what slides when the team changes
  Ref<TeamEditMemberParams> m_memberParam;
  Ref<TeamEditMemberPlates> m_memberPlate;
  std::vector<Ref<Object>> m_figurePoints;
  Ref<Object> m_next, m_prev, markers, m_touchArea;
  Ref<Toggle> m_selectMainTeam;
  Ref<InputField> m_termName;
  FIELDS(m_paramObject, m_memberParam, m_memberPlate, m_figurePoints, m_next, m_prev, markers, m_touchArea,
         m_selectMainTeam, m_termName)
  void operations(Operations& list) override;

 protected:
  void started() override { run(load()); }

 private:
  Orvane::DeckInfo& team() const;
  bool isFree() const;
  void lock(const char* why);

  Step<> load();
  void InitDeckMemberParam();
  void LoadFigureData();
  void ChangeDeckInfo(bool reverse);
  void SetDeckName();
  void makeMainTeam();
  void battleSettingButtonEvent();
  void openBattleSettings(const Template& body);
  void ViewPassiveBonusParameter();
  void TransitonEditDeckMember(int slot);
  void OnBackButton();
  Step<> saveAndGo(Orvane::MENUTYPE to, std::function<void(Object&)> action);

  std::optional<int> m_setDeckIndex;
  int m_deckIndex = 0;
  bool m_changeDeckInfo = false;
  CanvasGroup::Lock lock_;
};
