#pragma once

#include <chrono>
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
    // On the same port, after a while; it has forgotten everything.
    void Restart(std::chrono::duration<double> pause = {});

private:
    void Start(const std::string& port);
    void End();

    const std::filesystem::path folder;
    const std::vector<std::string> options;
    pid_t process = 0;
};
