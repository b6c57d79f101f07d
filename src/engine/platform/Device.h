#pragma once

#include <string>

// What the machine tells the game and does for it. Tests and phones put in their own.
class Device {
public:
    virtual ~Device() = default;
    static Device& Current();
    static void Use(Device* device); // none: the machine itself

    // "Linux", "Mac" or "Windows".
    virtual std::string Platform() const;

    // Where its owner lives, as he has told it: "DE". Empty when he has not.
    virtual std::string Region() const;

    enum class Network { None, Carrier, Local };
    virtual Network NetworkState() const;

    // In the player's browser. Addresses come from servers and other players: anything but http and https is
    // refused, and no shell is involved.
    bool OpenWebAddress(const std::string& address);

    virtual void KeepScreenAwake(bool awake);

protected:
    virtual bool OpenInBrowser(const std::string& address);
};

// The version that players and servers see, "1.0.0".
std::string GameVersion();
