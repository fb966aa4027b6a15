#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/object/Ref.h"
#include "game/base/MENUTYPE.h"
#include "game/core/StateManager.h"
#include "game/data/GameData.h"

class UITexutreSet;
namespace engine {
class Object;
}

namespace Orvane {

namespace Net::Api {
struct LoadUserResponse;
}
class ActorDetector;
enum class MONSTERTYPE : int;
enum class MOTION : int;
class FooterMenu;
class HeaderMenu;
class LayerSet;
class MapBannerLink;
class MapMenuController;
struct MenuBadgeInfo;
class SortObject;

// The game's state as a whole: master tables, player, options, and what the scenes hand to one another.
// It lives as long as the game.
class GameManager : public GameData {
 public:
  ~GameManager();
  static GameManager& getInstance();
  static void renew();  // a new one, as at a fresh start of the game

  StateManager state;
  std::vector<std::string> newMonsterList;

  // Pictures for states, items and words.
  UITexutreSet& GetTextureSet() { return *textures_; }

  // What the scene of the moment has registered of itself.
  engine::Ref<LayerSet> layerSet;
  engine::Ref<engine::Object> main;  // the map scene's root
  engine::Ref<FooterMenu> footerMenu;
  engine::Ref<HeaderMenu> headerMenu;
  engine::Ref<MapMenuController> mapMenu;
  engine::Ref<MapBannerLink> mapBannerLink;
  engine::Ref<engine::Object> UIMenuBackGround;
  engine::Ref<engine::Object> UIPortalList;
  engine::Ref<engine::Object> mapButton;  // out of sight while a shared dialog is open

  // A menu that the home scene opens once it has started.
  struct CallUIMyPageParam {
    MENUTYPE m_callMenuType = MENUTYPE::NONE;
    std::string m_optionValue1, m_optionValue2;
  };
  bool isCallUIMyPage = false;
  CallUIMyPageParam CallUIMyPage;

  // A portal that the map scene opens once it has started.
  struct CallUIMainGameParam {
    std::int64_t m_callUIPotalID = 0;
    std::int64_t m_callUIShareID = 0;
    CheckinType m_callUICheckinType = CheckinType::None;
  };
  bool isCallUIMainGame = false;
  CallUIMainGameParam CallUIMainGame;

  // A monster that a check-in left for the map.
  bool m_bCheckinMonster = false;
  double m_bCheckinLat = 0, m_bCheckinLng = 0;
  int m_CheckinCityCode = 0;

  void initGame();     // a new player, unless there is one
  void initMapGame();  // the state in which the map scene starts
  void initSortObject();
  // The order and filters of all lists of monsters; null before the first home or map scene.
  SortObject* GetSortObject() const { return sortObject_.get(); }
  // What the map had spawned, from this run or the last, or a new list. After every load of the player.
  void restoreMapSpawnList();
  // Puts the player whom the server has sent in the place of the one before.
  void ResponseParse(const Net::Api::LoadUserResponse& response);
  void setUIProcessing(bool processing) { state.isUIProcessing = processing; }

  // Views of actors, made in game/actor. Without a parent they go below the map's list of actors. `loaded`
  // runs on a later frame, with the figure's object or with null.
  using ActorLoaded = std::function<void(engine::Object* skeleton)>;
  ActorDetector& createEmptyActorObject(engine::Object* parent = nullptr);
  ActorDetector& createEnemyActorObject(engine::Object* parent, const EnemyInfo& enemy, float x, float y,
                                        MONSTERTYPE type, ActorLoaded loaded, MOTION motion);
  ActorDetector& createRareEnemyActorObject(engine::Object* parent, const EnemyInfo& enemy, float x, float y,
                                            MONSTERTYPE type, ActorLoaded loaded, MOTION motion);
  ActorDetector& createMonsterActorObject(engine::Object* parent, const MonsterInfo& monster, float x,
                                          float y, MONSTERTYPE type, ActorLoaded loaded, MOTION motion);
  // Holds the record and shows nothing.
  ActorDetector& createMonsterActorObject(engine::Object* parent, const MonsterInfo& monster, float x,
                                          float y, MONSTERTYPE type);
  ActorDetector& createPlayerActorObject(const PlayerInfo& player, float x, float y, ActorLoaded loaded = {});
  // Without a record: the ordinary nest.
  ActorDetector& createNestActorObject(const NestInfo* nest, float x, float y, ActorLoaded loaded = {});
  ActorDetector& createPortalActorObject(const std::shared_ptr<PortalInfo>& portal, float x, float y,
                                         ActorLoaded loaded = {});

  // The menus of the scene of the moment; nothing happens in a scene without a footer.
  void setUITransition(MENUTYPE menutype, std::function<void(engine::Object& screen)> action = {},
                       bool bChangeForce = false);
  void setUITransitionMainScene();  // back to home or map itself
  MenuBadgeInfo& badge();           // the footer's
  void updateUIHeader();            // after every change of the player's values

 private:
  GameManager();
  std::unique_ptr<UITexutreSet> textures_;
  std::unique_ptr<SortObject> sortObject_;
};

inline GameManager& game() { return GameManager::getInstance(); }

}  // namespace Orvane

using Orvane::game;
