#include "LostReplies.h"

#include "standin/server/CatchUp.h"

namespace {

constexpr float kShareLost = 0.12f;

}  // namespace

void LostReplies::Lose(RawReply& reply) {
    // What a gateway answers when the server behind it is out of reach.
    reply = {502, ""};
}

void LostReplies::LoseSome(const ApiRequest& request, RawReply& reply) {
    if (CatchUp::Seeded(request.path, request.now.ticks()).Value() < kShareLost) Lose(reply);
}
