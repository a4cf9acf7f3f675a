#pragma once

#include "engine/scene/Component.h"

class Button;
class Label;
class PoolingSystemScrollRect;
class TextInput;

// A chat panel: the hub's messages, and a line to write in. It is live from StartChat to StopChat.
class ChatController : public Component {
public:
    void StartChat();
    void StopChat();
    // Keeps the newest message in view while the panel slides open or shut. Shut, it shows no other.
    void GoToPosition(bool isChatOpen, float time);
    // Sends what has been typed. It shows once the room has announced it.
    void SendMessageText();

    FIELDS(messageInput, sendButton, infoItemMessageText, poolingSystem)

private:
    void OnCreate() override;

    Routine WaitForRoom();
    void IsChatAvailable();
    void NewMessageArrieved();
    // Notes which messages get a row, and answers their heights.
    List<float> ListRows(bool available);
    void SetInfoItemMessage(bool available, bool noMessage);
    void EnableMessageArea(bool val);
    void OnFillItem(int index, GameObject& row);
    Task<> Send(std::string txt);
    Routine HoldAtBottom(float seconds);

    Ref<TextInput> messageInput;
    Ref<Button> sendButton;
    Ref<Label> infoItemMessageText;
    Ref<PoolingSystemScrollRect> poolingSystem;
    // For each row, its message's place in the hub's list.
    List<int> rowMessages;
    RoutineHandle waitForRoom;
    // Until then, a panel without a room is loading.
    bool isRoomOverdue = false;
    bool messageSending = false;
    bool showsNewestOnly = false;
};
