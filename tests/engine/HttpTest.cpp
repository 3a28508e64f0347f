/*
 * Runs requests, downloads and background work against small local servers, whose answers come
 * from a function that gets the request's text. Callbacks arrive while frames run, never inside
 * the call that asks. With the Stage's own clock one frame is enough to bring the answer; tests
 * that switch to wall time turn frames in a loop until the work is done. What callbacks capture by
 * reference must therefore live until those frames have run.
 */
#include "engine/Http.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <thread>

#include "Site.h"
#include "Stage.h"
#include "engine/Files.h"
#include "engine/Scheduler.h"

using namespace engine;

namespace {

// Good and bad answers to all that these tests ask.
Site::Answer answers() {
    // The counter lives in the returned function, so a new call of answers() starts again with a
    // first, broken /whole.
    return [wholeAsked = 0](const std::string& request) mutable -> std::string {
        const auto asks = [&](const char* text) { return request.find(text) != std::string::npos; };
        if (asks("GET /page")) return "200 OK\r\nContent-Length: 5\r\n\r\nhello";
        // Leads back to itself, so following it would never end.
        if (asks("GET /round")) return "302 Found\r\nLocation: /round\r\nContent-Length: 0\r\n\r\n";
        if (asks("GET /disk"))
            return "302 Found\r\nLocation: file:///etc/passwd\r\nContent-Length: 0\r\n\r\n";
        // Breaks off after four bytes, then can go on from there, or only start again.
        if (asks("GET /cut") && asks("Range: bytes=4-"))
            return "206 Partial\r\nContent-Range: bytes 4-9/10\r\nContent-Length: 6\r\n\r\n456789";
        // Announces ten bytes and sends four. This must stay behind the check for a range, which
        // it would otherwise swallow.
        if (asks("GET /cut")) return "200 OK\r\nContent-Length: 10\r\n\r\n0123";
        // Ignores the range and sends everything, so the receiver has to drop the part it already
        // has.
        if (asks("GET /whole") && asks("Range")) return "200 OK\r\nContent-Length: 10\r\n\r\n0123456789";
        if (asks("GET /whole"))
            return "200 OK\r\nContent-Length: 10\r\n\r\n0123" + std::string(wholeAsked++ ? "456789" : "");
        return "404 Not Found\r\nContent-Length: 4\r\n\r\nnone";
    };
}

// Remembers whether another thread than the first ever had it in its hands.
struct Witness {
    Witness() = default;
    // Copies share the first one's flag and home thread, so a copy deep inside a callback still
    // reports to the test. Since a copy constructor is declared, there is no implicit move, and
    // moving a callback is checked as a copy too.
    Witness(const Witness& other) : home(other.home), strayed(other.strayed) { look(); }
    Witness& operator=(const Witness&) = delete;
    ~Witness() { look(); }
    void look() const {
        if (std::this_thread::get_id() != home) *strayed = true;
    }
    std::thread::id home = std::this_thread::get_id();
    // Atomic, because a stray copy would write it from another thread.
    std::shared_ptr<std::atomic<bool>> strayed = std::make_shared<std::atomic<bool>>(false);
};

}  // namespace

TEST(Http, EveryQuestionIsAnsweredInTheNextFrame) {
    Site site(answers());
    Stage stage;
    // fails speaks of the error text, not of the status: a 404 is a complete answer with a body
    // and no error, while a refused redirect has both the status 302 and an error. Status 0 means
    // that no web answer came at all.
    struct {
        std::string url;
        int status;
        std::string body;
        bool fails;
    } const cases[] = {
        {site.root + "/page", 200, "hello", false}, {site.root + "/lost", 404, "none", false},
        {site.root + "/round", 302, "", true},      {site.root + "/disk", 302, "", true},
        {"file:///etc/passwd", 0, "", true},        {"http://127.0.0.1:1/", 0, "", true},
    };
    for (const auto& row : cases) {
        int answers = 0;
        httpGet(row.url, [&](const HttpAnswer& answer) {
            ++answers;
            EXPECT_EQ(answer.status, row.status) << row.url;
            EXPECT_EQ(answer.body, row.body) << row.url;
            EXPECT_EQ(!answer.error.empty(), row.fails) << row.url;
        });
        EXPECT_EQ(answers, 0);
        stage.run(1);
        EXPECT_EQ(answers, 1) << row.url;
    }
}

TEST(Http, DownloadsStandInTheirPlaceOnlyWhenComplete) {
    Site site(answers());
    Stage stage;
    auto& files = FileUtils::instance();
    const std::string folder = testing::TempDir() + std::to_string(getpid()) + "-downloads/";
    Downloader downloader;
    std::string heard;
    double now = 0;
    downloader.progressed = [&](double, double bytes, const std::string&, const std::string&) {
        now = bytes;
    };
    // Reads the file from its final place, so it must be complete there before this is called.
    downloader.succeeded = [&](const std::string&, const std::string& path, const std::string& id) {
        heard = id + " " + *files.read(path);
    };
    downloader.failed = [&](const Downloader::Error& error) { heard = error.id + " failed"; };
    // The order of the rows matters, as each pair shares a file. The first cut keeps 0123 and the
    // second asks from byte 4 on. The second whole gets all ten bytes despite its range; appending
    // them would give 01230123456789.
    struct {
        const char* page;
        bool resume;
        const char* heard;
    } const cases[] = {
        {"cut", true, "cut failed"},         {"cut", true, "cut 0123456789"}, {"whole", true, "whole failed"},
        {"whole", true, "whole 0123456789"}, {"page", false, "page hello"},   {"lost", false, "lost failed"},
    };
    for (const auto& row : cases) {
        heard.clear();
        downloader.download({site.root + "/" + row.page, folder + row.page, row.page, row.resume});
        stage.run(1);
        EXPECT_EQ(heard, row.heard);
        // After a failure nothing may stand under the final name, even if a part is kept for
        // resuming.
        EXPECT_EQ(files.exists(folder + row.page), !heard.ends_with("failed")) << row.page;
        // Progress counts the bytes kept from the earlier try: the resumed cut ends at 10, though
        // only 6 came this time.
        if (heard.ends_with("9")) {
            EXPECT_EQ(now, 10);
        }
    }
    files.removeFolder(folder);
}

TEST(Http, ADownloaderMayEndInItsOwnCallback) {
    Site site(answers());
    Stage stage;
    const std::string path = testing::TempDir() + std::to_string(getpid()) + "-ended";
    auto downloader = std::make_unique<Downloader>();
    std::string heard;
    // Resetting the downloader destroys the callback's owner while the callback runs, and text is
    // read after that. Its length puts it on the heap, where a memory checker would notice if it
    // were freed.
    downloader->succeeded = [&, text = std::string("still here, in a text too long to hide")](auto&&...) {
        downloader.reset();
        heard = text;
    };
    downloader->download({site.root + "/page", path, "page"});
    stage.run(1);
    EXPECT_EQ(heard, "still here, in a text too long to hide");
    FileUtils::instance().removeFile(path);
}

TEST(HttpDeathTest, TheProgramEndsWithoutWaitingForSlowPages) {
    // Starts the program anew for the child instead of only forking, which would not carry over
    // running threads.
    testing::FLAGS_gtest_death_test_style = "threadsafe";
    const auto leave = [] {
        std::atomic<int> asked = 0;
        Site site([&](const std::string&) {
            ++asked;
            // Holds the answer back, so the request is still open when the program ends.
            pause();
            return "";
        });
        Clock::useWallTime();
        // Runs behind the scheduler's end, and before anybody looks for what libraries leave in memory.
        std::atexit([] { _exit(0); });
        // exit works backwards through what was registered, so whatever this call sets up ends
        // before the handler above.
        httpGet(site.root, [](const HttpAnswer&) {});
        while (asked == 0)
            std::this_thread::yield();
        // If the exit hangs, the alarm kills the child, and death by a signal doesn't count as
        // exit code 0.
        alarm(10);
        std::exit(0);
    };
    EXPECT_EXIT(leave(), testing::ExitedWithCode(0), "");
}

// Callbacks hold nodes, whose references are counted without a lock.
TEST(Background, CallbacksNeverLeaveTheEnginesThread) {
    Stage stage;
    Clock::useWallTime();
    const Witness witness;
    // Atomic because the work runs on another thread; done is a plain bool because its callback
    // runs here, inside frame.
    std::atomic<bool> worked = false;
    bool done = false;
    Scheduler::instance().background([&] { worked = true; }, [&done, witness] { done = true; });
    while (!done) {
        std::this_thread::yield();
        Director::instance().frame(0.01f);
    }
    EXPECT_TRUE(worked);
    EXPECT_FALSE(*witness.strayed);
}

TEST(Background, PicturesAndFilesDontWaitForSlowPages) {
    Site site(answers());
    // Declared before the slow server, whose answers read it, so that it outlives them.
    std::atomic<bool> isOver = false;
    Site slow([&](const std::string&) {
        while (!isOver)
            std::this_thread::yield();
        return "200 OK\r\nContent-Length: 0\r\n\r\n";
    });
    Stage stage;
    httpGet(site.root, [](const HttpAnswer&) {});  // what the library keeps for its first thread stays there
    Clock::useWallTime();
    // More requests than the machine has cores, so that a pool sized by the cores would be full.
    // If the number of cores is unknown it counts as 0, and three requests remain.
    for (unsigned i = 0; i < 3 + std::thread::hardware_concurrency(); ++i)
        httpGet(slow.root, [](const HttpAnswer&) {});
    const std::string path = testing::TempDir() + std::to_string(getpid()) + "-file";
    int done = 0;
    Downloader downloader;
    downloader.succeeded = [&](auto&&...) { ++done; };
    downloader.download({site.root + "/page", path, "page"});
    Scheduler::instance().background([] {}, [&] { ++done; });
    const int64_t begun = Clock::nowMicroseconds();
    // Gives up after ten seconds, so that blocked work fails the check below instead of hanging
    // the test.
    while (done < 2 && Clock::nowMicroseconds() < begun + 10'000'000) {
        std::this_thread::yield();
        Director::instance().frame(0.01f);
    }
    EXPECT_EQ(done, 2);
    // Lets the waiting answers of the slow server return; they spin until this is set.
    isOver = true;
    FileUtils::instance().removeFile(path);
}
