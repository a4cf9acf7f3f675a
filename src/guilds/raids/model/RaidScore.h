#pragma once

#include "engine/time/DateTime.h"

enum class RaidScoreKind { Mission, Barrier };

// What a completed node is worth, to the server and to the game that predicts it. A mission gives its stages and a
// supply run half its minutes; speed adds up to as much again.
int ComputeRaidNodeScore(int progress, DateTime startedAt, DateTime endedAt, RaidScoreKind kind, int minutesPerStage);
