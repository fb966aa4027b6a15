#pragma once
#include <functional>
#include <string>

namespace Orvane {

// The offer wall and the title's banner, which an outside service provides (OfferWall.cpp). On a device
// without this service, isConnect() stays false and the buttons of the wall stay hidden.
class ADManager {
 public:
  using Callback = std::function<void()>;
  enum ACHIEVE { LEVELUP };

  static bool enableOfferWallSdk() { return true; }
  bool isConnect() const;
  bool enableOfferView() const;  // there are offers

  void viewBanner();
  void closeBanner();
  // Runs `callback` and opens the wall. Returns false when nobody is logged in.
  bool viewOffer(const Callback& callback);
  void closeOffer();  // unused at present: players close the wall themselves

  // Tells the service who is playing. `callback` runs after every answer, also after a refusal.
  void setGUID(const std::string& guid, Callback callback);
  // Tells the game server the player's id at the service, so that the service's rewards reach the player.
  void sendOfferWallSdkID();
  void commitAchieve(ACHIEVE achieve, std::function<void(bool accepted)> callback);

 private:
  friend class OfferWallHandler;

  Callback onGUIDSet_;
  std::function<void(bool)> commitAchieveCallback_;
  std::string offerWallSdkGUID_;
  bool hasOfferWallGUID_ = false;  // the service has accepted the player's id
  bool wasConnected_ = false;      // the service has been connected at least once
};

}  // namespace Orvane
