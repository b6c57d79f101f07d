#pragma once

#include <filesystem>
#include <string>
#include <sys/types.h>

// A realtime service on this machine that nobody else can reach. It ends with this object.
class LocalService {
public:
    explicit LocalService(std::filesystem::path folder);
    ~LocalService();
    LocalService(const LocalService&) = delete;
    LocalService& operator=(const LocalService&) = delete;

    std::string url; // "" when it could not be started

private:
    pid_t process = 0;
};
