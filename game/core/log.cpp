/*
 * Each record owns a stream that copies what is written to stderr and into the record's text.
 * Starting a record flushes the one before and, at capacity, drops the oldest.
 */
#include "game/core/log.h"

#include <boost/iostreams/filtering_stream.hpp>
#include <boost/iostreams/tee.hpp>
#include <iostream>

namespace Vesko {

namespace Log {

Record::Record(std::time_t now) {
    std::tm local{};
    char buffer[256];
    if (localtime_r(&now, &local))
        time.assign(buffer, std::strftime(buffer, sizeof buffer, "%Y.%m.%d %H:%M:%S", &local));

    auto chain = std::make_unique<boost::iostreams::filtering_ostream>();
    chain->push(boost::iostreams::tee(std::cerr));
    // The chain writes into the member itself, so it must go first: stream is declared after text.
    chain->push(text);
    stream = std::move(chain);
}

std::string Record::getString() const {
    stream->flush();
    return text.str();
}

std::shared_ptr<Record> Logger::pushRecordSharedPtr() {
    if (!records.empty()) records.back()->getMutableOstream().flush();
    if (records.size() >= capacity) records.pop_front();
    records.push_back(std::make_shared<Record>());
    return records.back();
}

Logger* Default::getLogger() {
    static Logger* const logger = new Logger(100);
    return logger;
}

}  // namespace Log

std::ostream& Detail::logOstream() {
    // Only the logger's queue still holds the record, so the reference lasts until the hundredth
    // newer one.
    return Log::Default::getLogger()->pushRecordSharedPtr()->getMutableOstream();
}

}  // namespace Vesko
