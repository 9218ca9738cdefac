#pragma once

class Message;

// The parts of the game that the world reaches and that aren't written yet: as much of each as the world
// uses, doing nothing. Whoever writes one deletes it here and includes its header where it is missed.

template <class T>
class Missing {
public:
    static T* shared() {
        static T instance;
        return &instance;
    }
    static T* sharedInstance() { return shared(); }
    void clear() {}
    void update(float) {}
    void onMessage(Message*) {}
};

class ChatUsersData : public Missing<ChatUsersData> {};
class ChatMessageData : public Missing<ChatMessageData> {};
