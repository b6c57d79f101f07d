#pragma once

#include <filesystem>
#include <string>
#include <sys/types.h>
#include <vector>

// A realtime service on this machine that nobody else can reach. It ends with this object.
class LocalService {
public:
    // `options` are further ones of nats-server.
    explicit LocalService(std::filesystem::path folder, const std::vector<std::string>& options = {});
    ~LocalService();
    LocalService(const LocalService&) = delete;
    LocalService& operator=(const LocalService&) = delete;

    std::string url; // "" when it could not be started
    void Restart();  // on the same port; it has forgotten everything

private:
    void Start(const std::string& port);
    void End();

    const std::filesystem::path folder;
    const std::vector<std::string> options;
    pid_t process = 0;
};
