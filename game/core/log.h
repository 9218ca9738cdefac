#pragma once

#include <ctime>
#include <deque>
#include <memory>
#include <ostream>
#include <sstream>
#include <string>

namespace Vesko {

namespace Log {

/// One entry of the log that the game keeps in memory; what is written to it also goes to stderr.
class Record {
public:
    explicit Record(std::time_t time = std::time(nullptr));

    /// Local time: "2014.03.07 09:05:03".
    const std::string& getTimeString() const { return time; }
    std::string getString() const;
    std::ostream& getMutableOstream() { return *stream; }

private:
    std::string time;
    std::ostringstream text;
    std::unique_ptr<std::ostream> stream;
};

/// Keeps the newest records, oldest first.
class Logger {
public:
    using Records = std::deque<std::shared_ptr<Record>>;

    explicit Logger(unsigned capacity) : capacity(capacity ? capacity : 1) {}

    std::shared_ptr<Record> pushRecordSharedPtr();
    const Records& getRecordSharedPtrs() const { return records; }

private:
    unsigned capacity;
    Records records;
};

namespace Default {
Logger* getLogger();
}

}  // namespace Log

namespace Detail {
/// Starts a new record; write its text here.
std::ostream& logOstream();
}  // namespace Detail

}  // namespace Vesko
