#pragma once

#include <string>

// The server acts on a request at once, but its reply takes long to arrive, as on a bad mobile connection.
namespace SlowReplies {

// Up to 20 s, and seldom more than 5. How long each takes follows from the seed, since the clock does.
void SlowAll(bool on);
// The next so many replies from the addresses that hold that text. A later order goes first.
void Slow(std::string address, double seconds, int count);

}  // namespace SlowReplies
