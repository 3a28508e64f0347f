#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace engine {

struct HttpAnswer {
    int status = 0;  // 0 when no answer came
    std::string body;
    std::string error;
};

// Fetches a page. The answer always comes, on the engine's thread.
void httpGet(const std::string& url, std::function<void(const HttpAnswer&)> answered);

// Asked for every page first: a body that it hands out is the page, and no network is needed.
void setHttpStandIn(std::function<std::optional<std::string>(const std::string& url)> pages);

// Downloads files. Each grows beside its place and is renamed when complete; an interrupted one can be
// resumed. Callbacks come on the engine's thread, and exactly one of `succeeded` and `failed` for every unit.
class Downloader {
  public:
    struct Unit {
        std::string source;  // the address
        std::string storagePath;
        std::string id;
        bool resume = false;
    };
    struct Error {
        int code = 0;
        std::string message;
        std::string id;
        std::string url;
    };

    Downloader();
    ~Downloader();  // stops what is running; no callback follows

    std::function<void(double total, double now, const std::string& url, const std::string& id)> progressed;
    std::function<void(const std::string& url, const std::string& path, const std::string& id)> succeeded;
    std::function<void(const Error&)> failed;

    void download(const Unit& unit);
    void downloadNow(const Unit& unit);  // the caller waits, and hears its callback meanwhile

  private:
    struct Impl;
    std::shared_ptr<Impl> impl_;
};

}  // namespace engine
