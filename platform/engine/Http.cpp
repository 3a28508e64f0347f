/*
 * Fetches pages into memory and files onto the disk with libcurl. Each transfer blocks the thread
 * it runs on, so `httpGet` and `download` hand theirs to the scheduler's workers, and the outcome
 * is told by a second function that runs once the work is done. Worker and callback share their
 * data through shared pointers, so neither needs the caller to stay alive. For a downloader the
 * `stopped` flag decides whether its owner may still be touched.
 */
#include "engine/Http.h"

#include <curl/curl.h>

#include <atomic>
#include <cstdio>
#include <filesystem>
#include <mutex>

#include "engine/Files.h"
#include "engine/Scheduler.h"

namespace engine {

namespace {

namespace fs = std::filesystem;

// Applied as a low speed limit: under one byte a second for this long ends a transfer. Files have
// no other time limit, so a large one may take hours as long as bytes arrive.
constexpr long kLongestSilence = 30;  // seconds without a byte
constexpr long kLongestPage = 60;     // seconds
constexpr long kMostRedirects = 5;

// Asked at least once a second; anything but 0 ends the talk.
int goOn(void*, curl_off_t, curl_off_t, curl_off_t, curl_off_t) { return Scheduler::isEnding(); }

// Owns one curl handle with the settings that pages and files have in common. Callers add their
// own options afterwards, and a later `set` of the same option wins, as the downloader's progress
// function replaces `goOn`.
struct Curl {
    explicit Curl(const std::string& url) {
        static std::once_flag once;
        // Workers may get here at the same time, and the global set-up has to happen once, before
        // the first handle.
        std::call_once(once, [] { curl_global_init(CURL_GLOBAL_DEFAULT); });
        handle = curl_easy_init();
        set(CURLOPT_URL, url.c_str());
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, kMostRedirects);
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        set(CURLOPT_LOW_SPEED_LIMIT, 1L);
        set(CURLOPT_LOW_SPEED_TIME, kLongestSilence);
        set(CURLOPT_NOPROGRESS, 0L);
        set(CURLOPT_XFERINFOFUNCTION, goOn);
    }
    ~Curl() { curl_easy_cleanup(handle); }
    Curl(const Curl&) = delete;
    Curl& operator=(const Curl&) = delete;

    // The value goes through C varargs, where nothing converts it: numbers must already be `long`
    // or `curl_off_t`, as the option demands, hence `1L` and the casts.
    template <class Value>
    void set(CURLoption option, Value value) {
        curl_easy_setopt(handle, option, value);
    }

    // The last HTTP status received, 0 when the talk ended before there was one.
    long status() const {
        long code = 0;
        curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &code);
        return code;
    }

    CURL* handle;
};

// Anything but the number of its bytes ends the talk.
size_t appendToText(char* bytes, size_t size, size_t count, void* text) {
    // 16 MiB. Returning 0 above that makes curl stop with a write error, so `httpGet` may report
    // status 200 together with an error and a cut body.
    constexpr size_t kMost = 16 << 20;
    auto& page = *static_cast<std::string*>(text);
    if (page.size() + size * count > kMost) return 0;
    page.append(bytes, size * count);
    return size * count;
}

std::function<std::optional<std::string>(const std::string&)>& standIn() {
    static std::function<std::optional<std::string>(const std::string&)> pages;
    return pages;
}

// A copy is called, since it may end the downloader that has it.
template <class Heard, class... Values>
void tell(const Heard heard, const Values&... values) {
    if (heard) heard(values...);
}

}  // namespace

void setHttpStandIn(std::function<std::optional<std::string>(const std::string& url)> pages) {
    standIn() = std::move(pages);
}

void httpGet(const std::string& url, std::function<void(const HttpAnswer&)> answered) {
    if (const auto page = standIn() ? standIn()(url) : std::nullopt) {
        return Scheduler::instance().post([page, answered = std::move(answered)] {
            answered({200, *page, {}});
        });
    }
    auto answer = std::make_shared<HttpAnswer>();
    Scheduler::instance().background(
        [url, answer] {
            Curl curl(url);
            curl.set(CURLOPT_TIMEOUT, kLongestPage);
            curl.set(CURLOPT_WRITEFUNCTION, appendToText);
            curl.set(CURLOPT_WRITEDATA, &answer->body);
            const CURLcode result = curl_easy_perform(curl.handle);
            answer->status = static_cast<int>(curl.status());
            if (result != CURLE_OK) answer->error = curl_easy_strerror(result);
        },
        [answer, answered = std::move(answered)] { answered(*answer); }, Scheduler::Work::Pages);
}

// Shared with the workers, which may outlive the downloader.
struct Downloader::Impl {
    struct Transfer {
        std::shared_ptr<Impl> impl;
        Unit unit;
        double start = 0;  // bytes that an earlier try left
    };

    // Runs on the thread that downloads. The posted function takes copies, since the transfer may
    // be gone by the time it runs, and looks at `stopped` again before it touches the owner.
    static int progress(void* data, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) {
        auto& transfer = *static_cast<Transfer*>(data);
        if (transfer.impl->stopped || Scheduler::isEnding()) return 1;
        // Curl counts only this try's bytes. With 400 left from before, 600 to come and 100
        // received, this tells 500 of 1000. The sum stays 0 until the size is known.
        const double sum = total > 0 ? static_cast<double>(total) + transfer.start : 0;
        const double done = static_cast<double>(now) + transfer.start;
        Scheduler::instance().post([impl = transfer.impl, unit = transfer.unit, sum, done] {
            if (impl->stopped) return;
            tell(impl->owner->progressed, sum, done, unit.source, unit.id);
        });
        return 0;
    }

    // Returns what went wrong, empty when the file stands in its place.
    static Error fetch(Transfer& transfer) {
        const Unit& unit = transfer.unit;
        const auto failed = [&](int code, const std::string& message) {
            return Error{code, message, unit.id, unit.source};
        };
        const std::string part = unit.storagePath + ".download";
        std::error_code ignored;
        fs::create_directories(fs::path(unit.storagePath).parent_path(), ignored);
        if (!unit.resume) fs::remove(part, ignored);
        const auto left = fs::file_size(part, ignored);
        // No such file is an error here, and means a start at 0.
        transfer.start = ignored ? 0 : static_cast<double>(left);

        // Appending creates the file or goes on behind what is left, which matches the offset that
        // the server is asked for.
        std::FILE* file = std::fopen(part.c_str(), "ab");
        if (!file) return failed(-1, "the file can't be written");
        Curl curl(unit.source);
        // A status of 400 or more fails the transfer, so that an error page isn't stored as the
        // file.
        curl.set(CURLOPT_FAILONERROR, 1L);
        curl.set(CURLOPT_WRITEDATA, file);
        curl.set(CURLOPT_RESUME_FROM_LARGE, static_cast<curl_off_t>(transfer.start));
        curl.set(CURLOPT_XFERINFOFUNCTION, progress);
        curl.set(CURLOPT_XFERINFODATA, &transfer);
        const CURLcode result = curl_easy_perform(curl.handle);
        // Closed before the file is removed or renamed. Buffered bytes may fail to reach the disk
        // only now, so the result counts.
        const bool written = std::fclose(file) == 0;

        // A server that can't go on from the middle, or has nothing left to send, is asked for the whole.
        if (transfer.start > 0 && (result == CURLE_RANGE_ERROR || curl.status() == 416)) {
            fs::remove(part, ignored);
            // With the part gone the second call starts at 0 and can't come back here.
            return fetch(transfer);
        }
        // What is there already would only keep the disk full.
        if (result == CURLE_WRITE_ERROR || !written) {
            fs::remove(part, ignored);
            return failed(-1, "the file can't be written");
        }
        // The part stays, so that a later try with `resume` can go on from it.
        if (result != CURLE_OK) return failed(static_cast<int>(curl.status()), curl_easy_strerror(result));
        std::error_code error;
        fs::rename(part, unit.storagePath, error);
        return error ? failed(-1, error.message()) : Error{};
    }

    // An empty message is what marks success; the code may be 0 for a failure too, when no server
    // answered.
    void report(const Unit& unit, const Error& error) const {
        if (stopped) return;
        if (error.message.empty()) {
            tell(owner->succeeded, unit.source, unit.storagePath, unit.id);
        } else {
            tell(owner->failed, error);
        }
    }

    Downloader* owner;
    std::atomic<bool> stopped = false;
};

Downloader::Downloader() : impl_(std::make_shared<Impl>()) { impl_->owner = this; }

Downloader::~Downloader() { impl_->stopped = true; }

void Downloader::download(const Unit& unit) {
    auto error = std::make_shared<Error>();
    Scheduler::instance().background(
        [impl = impl_, unit, error] {
            Impl::Transfer transfer{impl, unit};
            *error = Impl::fetch(transfer);
        },
        [impl = impl_, unit, error] { impl->report(unit, *error); }, Scheduler::Work::Files);
}

void Downloader::downloadNow(const Unit& unit) {
    const auto impl = impl_;  // the callback may end the downloader
    Impl::Transfer transfer{impl, unit};
    impl->report(unit, Impl::fetch(transfer));
}

}  // namespace engine
