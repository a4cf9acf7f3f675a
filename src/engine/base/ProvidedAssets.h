#pragma once

namespace Assets {

// Takes back all that Provide has put over the assets folder, as between two tests in one process.
void ForgetProvided();

}  // namespace Assets
