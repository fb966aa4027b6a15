#pragma once
#include <functional>
#include <string>

namespace Orvane {

// The offer wall of an outside service. There is none on this device: it never connects, and its buttons stay
// hidden.
class ADManager {
 public:
  bool isConnect() const { return false; }
  bool enableOfferView() const { return false; }
  static bool enableOfferWallSdk() { return true; }
  // Opens the wall; heard when the player comes back from it.
  void viewOffer(const std::function<void()>& /*callback*/) {}
  // The service learns who plays; answers at once.
  void setGUID(const std::string& /*guid*/, const std::function<void()>& callback) {
    if (callback) callback();
  }
};

}  // namespace Orvane
