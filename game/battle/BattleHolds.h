#pragma once

namespace Orvane {

// The reasons to hold a battle, and the activities that each of them stops. Every part of the
// battle asks this table.
struct BattleHolds {
  enum Hold : unsigned {
    paused = 1,  // before the start, between two enemies, after a fall against a boss
    ended = 2,
    dialog = 4,
    skillOnMap = 8,  // a member's skill is shown; nests and bosses don't wait for that
    enemyGone = 16,
  };

  // Each activity is the set of the holds that stop it.
  enum Activity : unsigned {
    frameSteps = paused | ended | dialog | skillOnMap | enemyGone,  // attacks, taps, the queue of skills
    battleTimer = ended | dialog,
    gaugeTick = paused | ended | dialog,
    skillLifetimes = paused | ended | dialog | skillOnMap,
    nextSkill = paused | ended | dialog,  // the next skill of the queue
    heal = paused | ended,
    iconTouch = paused | ended,
    hitOnEnemy = ended | enemyGone,  // for attacks that are already on their way
    hitOnBoss = enemyGone,           // the last attacks of other players arrive after the end
    hitOnParty = ended | enemyGone,
  };
};

}  // namespace Orvane
