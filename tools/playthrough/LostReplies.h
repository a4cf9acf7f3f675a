#pragma once

#include "standin/server/Api.h"

// The server has acted on a request, but its reply gets lost, as on a bad mobile connection.
namespace LostReplies {

void Lose(RawReply& reply);
// Loses one reply in a few. Which ones follows from the seed, since the clock does.
void LoseSome(const ApiRequest& request, RawReply& reply);

}  // namespace LostReplies
