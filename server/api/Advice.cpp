#include "server/api/Advice.h"

#include <algorithm>
#include <vector>

std::string adviceOf(const Refusal& refusal) {
  using enum Code;
  static const struct {
    const char* sentence;
    std::vector<Code> codes;
  } advice[] = {
      {"タイトルからやりなおしてください", {loginWithoutUuid, loginUnknown, noToken, invalidToken}},
      {"パスワードは8〜12文字にしてください", {passwordTooShort, passwordTooLong}},
      {"引継ぎIDをたしかめてください", {switchUnknownPlayer}},
      {"パスワードをたしかめてください", {switchWrongPassword}},
      {"このアカウントは、もうこの端末にあります", {switchToOneself}},
      {"IDをたしかめてください", {playerNotFound, friendNoPlayer, friendMyself}},
      {"べつの名前にしてください", {nameRefused}},
      {"べつのコメントにしてください", {commentRefused}},
      {"チームとリーダーから外してください", {sellProfileMonster, sellInTeam}},
      {"アイテムをあつめてから、\nためしてください",
       {composeTooFewItems, itemNotOwned, offerTooFewItems, gachaTooFewTickets, summonNoCrystal}},
      {"コインをためてから、ためしてください",
       {gachaTooFewCoins, purchaseTooFewCoins, chargeNoMoney, checkNoMoney}},
      {"ダイヤをためてから、ためしてください",
       {gachaTooFewDiamonds, purchaseTooFewDiamonds, offerStartTooFewDiamonds, offerTooFewDiamonds}},
      {"メダルをためてから、ためしてください", {purchaseTooFewMedals}},
      {"歩いてモンPをためてください", {generatorFewPoints}},
      {"このポータルでは召喚できません", {generatorNoPortal, generatorCheckNoPortal}},
      {"期間が終わりました", {gachaClosed, purchaseShopClosed, purchaseExpired, couponExpired}},
      {"売り切れです。\nほかの品をえらんでください", {purchaseSoldOut}},
      {"時間をおいて、また来てください", {checkInTooEarly, checkRoomFull}},
      {"持ちものをへらしてから、\nうけとってください", {presentsAllFailed}},
      {"もう終わっています。\n画面をひらきなおしてください",
       {presentAlreadyReceived, friendAlready, friendRequested, acceptAlready, shareTwice, summonAlready,
        checkFinished, chargeFinished, helpFinished, helpAlready, couponUsed}},
      {"ともだちや申請をへらしてください", {friendTooManyRequests, acceptTooMany}},
      {"相手は、いまともだちをふやせません",
       {friendBlocked, friendBeBlocked, friendTooManyRequested, acceptTooManyThere}},
      {"チェックインしてアクセスレベルを\n上げてください", {summonLowLevel, checkLowLevel}},
      {"しばらくしてから、また来てください", {noService, inMaintenance}},
      {"アプリを更新してください", {oldApplication}},
  };
  if (refusal.advice) return refusal.advice;
  for (const auto& [sentence, codes] : advice)
    if (std::ranges::count(codes, refusal.code) > 0) return sentence;
  return "画面をひらきなおして、\nためしてください";
}
