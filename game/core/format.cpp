#include "game/core/format.h"

#include <boost/format.hpp>

std::string Vesko::Detail::doFormat(const std::string& format,
                                    std::initializer_list<FormatArgument> arguments) {
    try {
        boost::format formatter(format);
        for (const FormatArgument& argument : arguments) formatter % argument;
        return formatter.str();
    } catch (const boost::io::format_error&) {
        return format;
    }
}
