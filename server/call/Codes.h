#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>

// The status codes that the game knows. Codes from 209000 on end the session or the game, so an ordinary
// refusal never uses them.
enum class Code : std::int32_t {
  ok = 0,
  loginWithoutUuid = 501,
  loginUnknown = 502,
  passwordTooShort = 601,
  passwordTooLong = 602,
  switchUnknownPlayer = 701,
  switchWrongPassword = 702,
  switchToOneself = 704,
  playerNotFound = 2101,
  nameRefused = 2201,
  commentRefused = 2202,
  sellNotOwned = 2501,
  sellProfileMonster = 2503,
  sellInTeam = 2504,
  composeNotOwned = 2601,
  composeTooFewItems = 2602,
  composeWrongItem = 2603,
  gachaNotFound = 3101,
  gachaClosed = 3102,
  gachaTooFewCoins = 3111,
  gachaTooFewDiamonds = 3112,
  gachaTooFewTickets = 3113,
  gachaWithoutRates = 3301,
  portalNotFound = 5001,
  checkInTooEarly = 5499,
  itemNotOwned = 7001,
  presentNotFound = 7501,
  presentsAllFailed = 7502,
  presentAlreadyReceived = 7503,
  purchaseNotFound = 15101,
  purchaseShopClosed = 15102,
  purchaseExpired = 15103,
  purchaseTooFewDiamonds = 15110,
  purchaseTooFewCoins = 15111,
  purchaseTooFewMedals = 15112,
  purchaseSoldOut = 15121,
  friendNoPlayer = 9002,
  friendBlocked = 9003,
  friendBeBlocked = 9004,
  friendMyself = 9011,
  friendAlready = 9012,
  friendRequested = 9013,
  friendAtOnce = 9014,  // no refusal: both had asked, so they are friends now
  friendTooManyRequests = 9015,
  friendTooManyRequested = 9016,
  acceptNotRequested = 9111,
  acceptAlready = 9112,
  acceptTooMany = 9114,
  acceptTooManyThere = 9115,
  refuseNotRequested = 9211,
  cancelNotRequested = 9311,
  removeNotFriend = 9311,
  offerNoEnemy = 20001,
  offerStartTooFewDiamonds = 20012,
  offerNoSession = 20101,
  offerTooFewItems = 20111,
  offerTooFewDiamonds = 20112,
  shareTwice = 23101,
  summonLowLevel = 30001,
  summonAlready = 30002,
  summonNoCrystal = 30005,
  summonNoBoss = 30052,
  summonNoPortal = 30090,
  checkNoBoss = 30101,
  checkFinished = 30102,
  checkRoomFull = 30104,
  checkLowLevel = 30106,
  checkNoMoney = 30107,
  chargeNoBoss = 30201,
  chargeFinished = 30202,
  chargeNoMoney = 30212,
  statNoBoss = 30301,
  helpNoBoss = 30401,
  helpFinished = 30402,
  helpNotOwn = 30403,
  helpAlready = 30411,
  attackNoBoss = 30501,
  rewardNotFinished = 30811,
  rewardUnknown = 30899,
  messageNoBoss = 30901,
  generatorNoPortal = 14101,
  generatorFewPoints = 14110,
  generatorCheckNoPortal = 14201,
  couponNotFound = 32202,
  couponUseNotFound = 32402,
  couponExpired = 32404,
  couponUsed = 32405,
  refused = 200000,
  noToken = 209920,
  invalidToken = 209921,
  noService = 209900,
  inMaintenance = 209901,
  oldApplication = 209910,
};

// Thrown to end a call without any change. The game gets the code; the reason is for the log. `advice` is what the
// player reads, where the sentence for the code (api/Advice.cpp) does not fit.
class Refusal : public std::runtime_error {
 public:
  Refusal(Code why, const std::string& reason, const char* advised = nullptr)
      : std::runtime_error(reason), code(why), advice(advised) {}

  const Code code;
  const char* const advice;
};
