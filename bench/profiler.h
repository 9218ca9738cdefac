#pragma once

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <ctime>
#include <map>
#include <string>
#include <unordered_map>
#include <vector>

#include "desktop/host.h"

/// The driver tells how to unwind the code that it compiles. Then every look takes a lock and memory, and
/// waits for good if it interrupts somebody who holds one of them. Nobody unwinds that code.
extern "C" void __register_frame(void*) {}
extern "C" void __deregister_frame(void*) {}

/// Looks every half a millisecond what the thread that made it does, and names a frame by what took most of
/// it. Between frames it rests: not everything there bears to be interrupted.
class Profiler {
public:
    Profiler() {
        look(0);  // loads what it needs
        struct sigaction action {};
        action.sa_handler = look;
        action.sa_flags = SA_RESTART;
        sigaction(SIGPROF, &action, nullptr);
        sigevent event{};
        event.sigev_notify = SIGEV_THREAD_ID;
        event.sigev_signo = SIGPROF;
        event._sigev_un._tid = gettid();
        timer_create(CLOCK_MONOTONIC, &event, &timer);
        constexpr timespec Interval{0, 500'000};
        const itimerspec always{Interval, Interval};
        timer_settime(timer, 0, &always, nullptr);
        setAwake(false);
    }
    ~Profiler() { timer_delete(timer); }
    Profiler(const Profiler&) = delete;
    Profiler& operator=(const Profiler&) = delete;

    /// The end of the way down from the frame's own function, as long as one call takes more than half of it.
    std::string nameFrame() const {
        std::vector<Way> ways;
        for (size_t i = 0; i < lookCount; ++i) {
            const Way way = wayTo(looks[i]);
            if (!way.empty()) ways.push_back(way);
        }
        std::vector<std::string> chain;
        const size_t enough = ways.size() / 2 + 1;
        while (true) {
            std::map<std::string, std::vector<Way>> next;
            for (const Way& way : ways)
                if (chain.size() < way.size()) next[way[chain.size()]].push_back(way);
            const auto most =
                std::ranges::max_element(next, {}, [](const auto& it) { return it.second.size(); });
            if (most == next.end() || most->second.size() < enough) break;
            chain.push_back(most->first);
            ways = most->second;
        }
        constexpr size_t Shown = 4;
        std::string name;
        for (size_t i = chain.size() > Shown ? chain.size() - Shown : 0; i < chain.size(); ++i)
            name += (name.empty() ? "" : " > ") + chain[i];
        return name;
    }
    static void beginFrame() {
        setAwake(true);  // with a look that was due meanwhile
        lookCount = 0;
        spent = 0;
    }
    static void endFrame() { setAwake(false); }
    /// What the looks of this frame have cost, in milliseconds.
    static double lookingTime() { return spent; }

    /// Then it looks away: that time doesn't count.
    static inline volatile std::sig_atomic_t isDriverAtWork = false;

private:
    using Way = std::vector<std::string>;
    struct Look {
        void* calls[100];
        int depth;
    };

    static void setAwake(bool on) {
        sigset_t signals;
        sigemptyset(&signals);
        sigaddset(&signals, SIGPROF);
        pthread_sigmask(on ? SIG_UNBLOCK : SIG_BLOCK, &signals, nullptr);
    }

    static void look(int) {
        if (isDriverAtWork || lookCount == std::size(looks)) return;
        const double began = desktop::processorTime();
        Look& now = looks[lookCount];
        now.depth = backtrace(now.calls, std::size(now.calls));
        ++lookCount;
        spent += desktop::processorTime() - began;
    }

    /// Empty outside a frame.
    static Way wayTo(const Look& look) {
        Way way;
        bool isInFrame = false;
        for (int i = look.depth - 1; i >= 0; --i) {
            const std::string& function = nameOf(look.calls[i]);
            if (isInFrame && !function.empty()) way.push_back(function);
            isInFrame = isInFrame || function == "engine::Loop::frame";
        }
        return way;
    }

    /// Without its parameters; empty for what a library keeps to itself.
    static const std::string& nameOf(void* address) {
        static std::unordered_map<void*, std::string> known;
        const auto [entry, isNew] = known.try_emplace(address);
        Dl_info info{};
        if (isNew && dladdr(address, &info) && info.dli_sname) {
            char* const readable = abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, nullptr);
            const std::string name = readable ? readable : info.dli_sname;
            std::free(readable);
            entry->second = name.substr(0, name.find('('));
        }
        return entry->second;
    }

    static inline Look looks[2000];
    static inline size_t lookCount = 0;
    static inline double spent = 0;
    timer_t timer{};
};
