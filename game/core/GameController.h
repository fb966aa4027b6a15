#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/Texture.h"
#include "engine/fields/OrderedMap.h"
#include "engine/ui/Pointers.h"
#include "game/base/Engine.h"

namespace Orvane {

class UIBG;
class UIController;

// An open screen, as registered in `dicUIControl`.
struct UIControlState {
  Ref<UIController> m_control;
  Ref<Object> m_object;
  std::string m_screenKey;
};

// What belongs to no single scene: the registry of open screens, the tap effect, the back key's quit dialog,
// the periodic log, saving on pause and quit, the side bars of wide screens. Lives for the whole run.
class GameController : public Component, public BackListener {
 public:
  static bool Initialize();  // false when it exists already
  static GameController* getInstance();

  bool isTouchEffect = false;
  bool isUpdateSaveFlg = false;  // local data must be saved at the next pause or quit

  // Open screens, in the order of their registration. A key that is taken is not replaced.
  OrderedMap<std::string, UIControlState> dicUIControl;
  void addControl(const std::string& key, UIControlState state);
  void removeControl(const std::string& key) { dicUIControl.erase(key); }
  UIControlState* getUIControlState(const std::string& key) { return dicUIControl.get(key); }

  // All open screens that a switch of menus closes.
  std::vector<Ref<UIController>> menuScreens() const;
  // Fades out every open screen for a menu switch; calls `endEvent` for each when it has gone.
  void preparExcuteUIController(std::function<void(UIController&)> endEvent);
  // True while a screen that preparExcuteUIController() fades out is still visible.
  bool bPreparExcute() const;
  void fadeOutAllUI();
  void destroyAllUI();

  // The dim background of the scene.
  Ref<Object> m_UIBG;
  UIBG* GetUIBG() const;

  void createSideUI();
  void resizeSideUI();

  // Unloads, in the next frame, the texture atlases that are no longer shown.
  void requestUnload() { unload_ = true; }
  void saveForce();
  void savePending();  // saves only when isUpdateSaveFlg is set
  void loadOptions();  // from the device; what the player has changed since the last time is saved before
  void onCallbackTRID(std::string message);

  // The buttons that open the offer wall; hidden while it can't be reached.
  bool addOfferWallObject(const std::string& key, Object& object);
  bool removeOfferWallObject(const std::string& key) { return offerWallObjects_.erase(key); }
  void enableOfferWallObjects(bool flag);
  void checkOfferWallConnect();

  // Backgrounds of the portals seen last, the least recently used one goes first.
  class PortalTextureCacheList {
   public:
    static constexpr std::size_t CacheMaxCount = 10;
    std::shared_ptr<Texture> GetByPortalId(std::int64_t portalId);
    void AddCache(std::int64_t portalId, std::shared_ptr<Texture> texture);

   private:
    OrderedMap<std::int64_t, std::shared_ptr<Texture>> cache_;  // most recently used last
  };
  PortalTextureCacheList& GetPoralTextureCacheList() { return portalTextures_; }

  // The last street-level picture of the map, and where it was taken.
  double tmpLat = 0, tmpLng = 0;
  std::shared_ptr<Texture> tmpStreetTexture;

  bool backPressed() override;
  void operations(Operations& list) override { OPERATION(onCallbackTRID) }

 protected:
  void created() override;
  void started() override;
  void frame() override;
  void paused(bool paused) override;
  void quitting() override;

 private:
  bool unload_ = false;
  Step<> sendPeriodicLog();
  Step<> offerWallConnectMonitoring();
  bool optionsHaveChanged() const;
  static void layOutSide(Object* bar, float direction);

  std::vector<Ref<UIController>> leaving_;
  OrderedMap<std::string, Ref<Object>> offerWallObjects_;
  PortalTextureCacheList portalTextures_;
  Ref<Object> sideL_, sideR_;
  std::string options_;  // as last loaded or saved; empty before
};

}  // namespace Orvane

// Keeps its object when the scene changes.
class AsyncTask : public Component {
 protected:
  void created() override { world().keepAcrossScenes(object()); }
};
