// Runs a fuzz target over its corpus without a fuzzer: every input as it is, cut at each of up to a
// thousand places, and with single bytes changed.
#include <cstdint>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <vector>

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size);

namespace {

using Bytes = std::vector<uint8_t>;

// A copy of exact size, so that the address sanitizer sees a read past the end.
void run(const Bytes& bytes, size_t size) {
    Bytes input(bytes.begin(), bytes.begin() + size);
    LLVMFuzzerTestOneInput(input.data(), input.size());
}

}  // namespace

int main(int argc, char** argv) {
    int inputs = 0;
    for (int i = 1; i < argc; ++i) {
        if (!std::filesystem::is_directory(argv[i])) continue;
        for (const auto& entry : std::filesystem::directory_iterator(argv[i])) {
            std::ifstream file(entry.path(), std::ios::binary);
            Bytes bytes{std::istreambuf_iterator<char>(file), {}};
            ++inputs;
            run(bytes, bytes.size());
            const size_t step = bytes.size() / 1000 + 1;
            for (size_t at = 0; at < bytes.size(); at += step) {
                run(bytes, at);
                const uint8_t kept = bytes[at];
                for (uint8_t other : {0x00, 0x7f, 0x80, 0xff}) {
                    bytes[at] = other;
                    run(bytes, bytes.size());
                }
                bytes[at] = kept;
            }
        }
    }
    std::printf("%d inputs\n", inputs);
    return inputs ? 0 : 1;
}
