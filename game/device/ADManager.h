#pragma once
#include <functional>
#include <string>

namespace Orvane {

// The offer wall and the title's banner, which an outside service shows (OfferWall.cpp). A device without that
// service never connects, and the wall's buttons stay hidden.
class ADManager {
 public:
  using Callback = std::function<void()>;
  enum ACHIEVE { LEVELUP };

  static bool enableOfferWallSdk() { return true; }
  bool isConnect() const;
  bool enableOfferView() const;  // there are offers

  void viewBanner();
  void closeBanner();
  // The callback runs just before the wall opens. False while nobody is logged in.
  bool viewOffer(const Callback& callback);
  void closeOffer();  // the game does not use it at present: players close the wall themselves

  // The service learns who plays. The callback runs whatever it answers.
  void setGUID(const std::string& guid, Callback callback);
  // Tells the game server by which name the service knows the player, so that its rewards find him.
  void sendOfferWallSdkID();
  void commitAchieve(ACHIEVE achieve, std::function<void(bool accepted)> callback);

 private:
  friend class OfferWallHandler;

  Callback m_callbackSetGUID;
  std::function<void(bool)> m_commitAchieveCallback;
  std::string m_offerWallSdkGUID;
  bool m_bOfferWallSdkGUID = false;          // the service has taken it
  bool m_bEnableSendOfferWallSdkID = false;  // it has been connected once
};

}  // namespace Orvane
