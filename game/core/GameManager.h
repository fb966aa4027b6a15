#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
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

// The game's whole state: master tables, player, options, and what scenes pass to each other.
class GameManager : public GameData {
 public:
  ~GameManager();
  static GameManager& getInstance();
  static void renew();  // replaces the instance, as if the game had just started

  StateManager state;
  std::vector<std::string> newMonsterList;

  // Pictures for monster states, items and words.
  UITexutreSet& GetTextureSet() { return *textures_; }

  // Objects of the current scene, which register themselves.
  engine::Ref<LayerSet> layerSet;
  engine::Ref<engine::Object> main;  // the map scene's root
  engine::Ref<FooterMenu> footerMenu;
  engine::Ref<HeaderMenu> headerMenu;
  engine::Ref<MapMenuController> mapMenu;
  engine::Ref<MapBannerLink> mapBannerLink;
  engine::Ref<engine::Object> UIMenuBackGround;
  engine::Ref<engine::Object> UIPortalList;
  engine::Ref<engine::Object> mapButton;  // hidden while the shared error dialog is open

  // A menu that the home scene opens once it has started.
  struct CallUIMyPageParam {
    MENUTYPE m_callMenuType = MENUTYPE::NONE;
    std::string m_optionValue1, m_optionValue2;
  };
  std::optional<CallUIMyPageParam> CallUIMyPage;
  bool isCallUIMyPage() const { return CallUIMyPage.has_value(); }

  // A portal that the map scene opens once it has started.
  struct CallUIMainGameParam {
    std::int64_t m_callUIPotalID = 0;
    std::int64_t m_callUIShareID = 0;
    CheckinType m_callUICheckinType = CheckinType::None;
  };
  std::optional<CallUIMainGameParam> CallUIMainGame;
  bool isCallUIMainGame() const { return CallUIMainGame.has_value(); }

  // A monster that a check-in has placed on the map.
  struct CheckinMonster {
    double latitude, longitude;
    int cityCode;
  };
  std::optional<CheckinMonster> checkinMonster;

  void initGame();     // creates an empty player when there is none
  void initMapGame();  // sets the state in which the map scene starts
  void initSortObject();
  // Sorting and filters of all monster lists; null before the first home or map scene.
  SortObject* GetSortObject() const { return sortObject_.get(); }
  // Restores the monsters spawned on the map, or starts a new list. To be called after every load of the
  // player.
  void restoreMapSpawnList();
  // Replaces the player by the one in the server's reply.
  void ResponseParse(const Net::Api::LoadUserResponse& response);
  void setUIProcessing(bool processing) { state.isUIProcessing = processing; }

  // Create views of actors (defined in game/actor). Without a parent, the view goes below the map's actor
  // list. `loaded` runs on a later frame, with the figure's object or with null.
  using ActorLoaded = std::function<void(engine::Object* skeleton)>;
  ActorDetector& createEmptyActorObject(engine::Object* parent = nullptr);
  ActorDetector& createEnemyActorObject(engine::Object* parent, const EnemyInfo& enemy, float x, float y,
                                        MONSTERTYPE type, ActorLoaded loaded, MOTION motion);
  ActorDetector& createRareEnemyActorObject(engine::Object* parent, const EnemyInfo& enemy, float x, float y,
                                            MONSTERTYPE type, ActorLoaded loaded, MOTION motion);
  ActorDetector& createMonsterActorObject(engine::Object* parent, const MonsterInfo& monster, float x,
                                          float y, MONSTERTYPE type, ActorLoaded loaded, MOTION motion);
  // Holds the monster's record without showing a figure.
  ActorDetector& createMonsterActorObject(engine::Object* parent, const MonsterInfo& monster, float x,
                                          float y, MONSTERTYPE type);
  ActorDetector& createPlayerActorObject(const PlayerInfo& player, float x, float y, ActorLoaded loaded = {});
  // `nest` may be null: then the ordinary nest is shown.
  ActorDetector& createNestActorObject(const NestInfo* nest, float x, float y, ActorLoaded loaded = {});
  ActorDetector& createPortalActorObject(const std::shared_ptr<PortalInfo>& portal, float x, float y,
                                         ActorLoaded loaded = {});

  // Menus of the current scene; does nothing in a scene without a footer.
  void setUITransition(MENUTYPE menutype, std::function<void(engine::Object& screen)> action = {},
                       bool bChangeForce = false);
  void setUITransitionMainScene();  // back to home or map
  MenuBadgeInfo& badge();           // the badges of the footer menu
  void updateUIHeader();            // call after every change of the player's values

 private:
  GameManager();
  std::unique_ptr<UITexutreSet> textures_;
  std::unique_ptr<SortObject> sortObject_;
};

inline GameManager& game() { return GameManager::getInstance(); }

}  // namespace Orvane

using Orvane::game;
