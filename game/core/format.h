#pragma once

#include <initializer_list>
#include <ostream>
#include <string>

namespace Vesko {

namespace Detail {

/// Refers to a value of any type that can be printed.
class FormatArgument {
public:
    template <class T>
    explicit FormatArgument(const T& value)
        : value(&value),
          print([](std::ostream& out, const void* value) { out << *static_cast<const T*>(value); }) {}

    friend std::ostream& operator<<(std::ostream& out, const FormatArgument& argument) {
        argument.print(out, argument.value);
        return out;
    }

private:
    const void* value;
    void (*print)(std::ostream&, const void*);
};

std::string doFormat(const std::string& format, std::initializer_list<FormatArgument> arguments);

}  // namespace Detail

/// Fills directives like "%1%" or "%02i". A malformed format or a wrong number of arguments gives the format
/// itself, so that the player sees something.
template <class... Arguments>
std::string format(const std::string& format, const Arguments&... arguments) {
    return Detail::doFormat(format, {Detail::FormatArgument(arguments)...});
}

}  // namespace Vesko
