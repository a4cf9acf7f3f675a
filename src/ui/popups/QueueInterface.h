#pragma once

// Marks a screen that holds queued popups back while it is open. It announces itself through
// GlobalCallbacks::OnInterfaceOpen and OnInterfaceClosed.
class QueueInterface {
protected:
    ~QueueInterface() = default;
};
