#pragma once
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "game/base/Engine.h"
#include "game/base/MENUTYPE.h"
#include "game/data/player/UserDeckInfo.h"
#include "game/monster/team/TeamPlates.h"

// The screen with the player's teams, one at a time: members, names, settings and the choice of the main
// team. It loads the teams when it opens and saves them when it closes after a change.
class UITeamEdit : public Component {
 public:
  void SetSelectDeckIndex(int index);  // the team to show first; call it before the first frame
  void InitDeckInfo();                 // shows the screen with the teams that are loaded

  Ref<Object> m_paramObject;  // slides when the player changes to another team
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

  std::optional<int> askedDeckIndex_;
  int deckIndex_ = 0;
  bool isChanged_ = false;
  CanvasGroup::Lock lock_;
};
