#include "TypeName.h"

#include <cxxabi.h>

#include <cstdlib>

namespace engine {

std::string FullName(const std::type_info& type) {
    std::unique_ptr<char, decltype(&std::free)> text(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                     &std::free);
    std::string name = text ? text.get() : type.name();
    for (std::size_t colon; (colon = name.find("::")) != std::string::npos;) name.replace(colon, 2, ".");
    return name;
}

}    // namespace engine
