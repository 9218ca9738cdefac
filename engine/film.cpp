/*
 * Plays a film without end, filling the window, with a still picture until the first decoded one
 * arrives. The reader's thread runs a Decoder over the file in memory and hands its pictures
 * through a short queue to Film::update(), which takes the ones that are due by the film's own
 * time. Used pictures go back to the thread, so that their buffers serve again. The mutex guards
 * both queues and the stop flag; the Decoder belongs to the thread alone. When decoding fails, the
 * thread logs it and ends, and the window keeps what it shows.
 */
#include "engine/film.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswscale/swscale.h>
}

#include <algorithm>
#include <chrono>
#include <cstring>
#include <memory>
#include <stdexcept>

#include "engine/log.h"
#include "engine/screen.h"

namespace engine {

namespace {

// Bounds the memory, as pictures wait unpacked: at 1920 x 1080 each takes 8294400 bytes, so three
// take about 25 MB.
constexpr size_t MostWaiting = 3;

struct Free {
    void operator()(AVFormatContext* input) const { avformat_close_input(&input); }
    void operator()(AVCodecContext* decoder) const { avcodec_free_context(&decoder); }
    void operator()(AVFrame* frame) const { av_frame_free(&frame); }
    void operator()(AVPacket* packet) const { av_packet_free(&packet); }
    void operator()(SwsContext* converter) const { sws_freeContext(converter); }
    void operator()(AVIOContext* file) const {
        // The buffer is freed through the context, because libavformat may have replaced the one
        // it was given, and avio_context_free leaves it alone.
        av_freep(&file->buffer);
        avio_context_free(&file);
    }
};

template <class T>
using Owned = std::unique_ptr<T, Free>;

/// A file in memory, as libavformat reads it: the package may be an archive.
class MemoryFile {
public:
    // The stream keeps this address for its callbacks, so the object must not move while the
    // stream is in use.
    explicit MemoryFile(Data* data) : data(data) {
        constexpr int BufferSize = 32 << 10;
        auto* const buffer = static_cast<unsigned char*>(av_malloc(BufferSize));
        context.reset(avio_alloc_context(buffer, BufferSize, 0, this, read, nullptr, seek));
    }
    AVIOContext* stream() const { return context.get(); }

private:
    static int read(void* self, uint8_t* buffer, int size) {
        auto& file = *static_cast<MemoryFile*>(self);
        // Can't wrap around: seek() and read() keep the position between 0 and the size.
        const size_t count = std::min<size_t>(size, file.data->size() - file.position);
        if (count == 0) return AVERROR_EOF;
        std::memcpy(buffer, file.data->bytes() + file.position, count);
        file.position += count;
        return static_cast<int>(count);
    }

    static int64_t seek(void* self, int64_t offset, int origin) {
        auto& file = *static_cast<MemoryFile*>(self);
        const auto size = static_cast<int64_t>(file.data->size());
        // With this flag libavformat asks for the size and wants no move.
        if (origin & AVSEEK_SIZE) return size;
        if (origin == SEEK_CUR) offset += file.position;
        if (origin == SEEK_END) offset += size;
        // A refused seek leaves the position unchanged. The very end is allowed; the next read
        // there reports the end of the file.
        if (offset < 0 || offset > size) return AVERROR(EINVAL);
        file.position = static_cast<size_t>(offset);
        return offset;
    }

    const intrusive_ptr<Data> data;
    size_t position = 0;
    Owned<AVIOContext> context;
};

void check(int result, const char* what) {
    if (result < 0) throw std::runtime_error(what);
}

class Decoder {
public:
    // Throws with a reason that run() logs. The steps build on each other: the container is
    // opened, its best video track chosen, and a decoder set up with that track's parameters.
    explicit Decoder(Data* data) : file(data) {
        AVFormatContext* opened = avformat_alloc_context();
        opened->pb = file.stream();
        check(avformat_open_input(&opened, nullptr, nullptr, nullptr), "it is no film");
        // Owned only from here on, since avformat_open_input frees the context itself when it
        // fails.
        input.reset(opened);
        check(avformat_find_stream_info(opened, nullptr), "it is damaged");
        const AVCodec* codec = nullptr;
        track = av_find_best_stream(opened, AVMEDIA_TYPE_VIDEO, -1, -1, &codec, 0);
        check(track, "it has no pictures");
        decoder.reset(avcodec_alloc_context3(codec));
        check(avcodec_parameters_to_context(decoder.get(), opened->streams[track]->codecpar), "no memory");
        check(avcodec_open2(decoder.get(), codec, nullptr), "its pictures can't be decoded");
    }

    /// False at the end.
    bool next(FilmReader::Picture& picture) {
        // One packet may give no picture or several, so packets are fed until one comes out. After
        // the end of the file the decoder still hands out those it held back, and only then is the
        // round over.
        while (avcodec_receive_frame(decoder.get(), frame.get()) < 0) {
            if (ended) return false;
            readPacket();
        }
        const AVStream& stream = *input->streams[track];
        // Without a timestamp the picture keeps the time of the one before. Otherwise the track's
        // start counts as zero: with a time base of 1/90000 and a start of 9000, timestamp 18000
        // lies at 0.1 s.
        if (frame->best_effort_timestamp != AV_NOPTS_VALUE) {
            const int64_t first = stream.start_time == AV_NOPTS_VALUE ? 0 : stream.start_time;
            time = static_cast<double>(frame->best_effort_timestamp - first) * av_q2d(stream.time_base);
        }
        picture.time = begin + time;
        convert(picture);
        return true;
    }

    // Starts the next round where this one ends, so that times keep rising over the repeats. At 25
    // pictures a second and a last one at 9.96, the next round begins at 10. A track without a
    // known rate is taken to have 0.04 s a picture.
    void rewind() {
        const AVRational rate = input->streams[track]->avg_frame_rate;
        begin += time + (rate.num > 0 ? av_q2d(av_inv_q(rate)) : 0.04);
        time = 0;
        ended = false;
        check(av_seek_frame(input.get(), track, 0, AVSEEK_FLAG_BACKWARD), "it can't be repeated");
        // Also ends the draining that the empty packet began; without this the decoder would take
        // no more packets.
        avcodec_flush_buffers(decoder.get());
    }

private:
    void readPacket() {
        if (av_read_frame(input.get(), packet.get()) < 0) {
            ended = true;
            avcodec_send_packet(decoder.get(), nullptr);  // gives out the last pictures
            return;
        }
        // What is damaged costs its own pictures only.
        if (packet->stream_index == track) avcodec_send_packet(decoder.get(), packet.get());
        // Packets of other tracks must be let go as well, since the same packet is filled again.
        av_packet_unref(packet.get());
    }

    void convert(FilmReader::Picture& picture) {
        const int width = frame->width, height = frame->height;
        // Divides instead of multiplying, so that large sizes can't overflow. At height 1080 the
        // widest allowed is 31068.
        if (width <= 0 || height <= 0 || size_t(width) > MaxUnpackedSize / 4 / height) {
            throw std::runtime_error("its pictures are too large");
        }
        // The old converter is handed over, to be reused or freed by the call, so the pointer must
        // give it up first. Asking for each picture also covers a size or format that changes
        // within the film.
        converter.reset(sws_getCachedContext(converter.release(), width, height, AVPixelFormat(frame->format),
                                             width, height, AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr,
                                             nullptr));
        if (!converter) throw std::runtime_error("its colours are unknown");
        picture.width = width;
        picture.height = height;
        // Allocates nothing when the buffer came back from a shown picture of the same size.
        picture.rgba.resize(size_t(width) * height * 4);
        uint8_t* const rows[] = {picture.rgba.data()};
        const int rowSizes[] = {width * 4};
        sws_scale(converter.get(), frame->data, frame->linesize, 0, height, rows, rowSizes);
    }

    MemoryFile file;  // outlives what reads it
    Owned<AVFormatContext> input;
    Owned<AVCodecContext> decoder;
    Owned<SwsContext> converter;
    const Owned<AVFrame> frame{av_frame_alloc()};
    const Owned<AVPacket> packet{av_packet_alloc()};
    int track = 0;
    double begin = 0, time = 0;  // of this round, and within it
    bool ended = false;
};

}  // namespace

FilmReader::FilmReader(const std::string& path) : thread([this, path] { run(path); }) {}

// The flag is set under the lock, so the thread can't miss the wake-up between testing it and
// going to sleep. The join then waits for the picture in work.
FilmReader::~FilmReader() {
    {
        std::lock_guard lock(mutex);
        stopped = true;
    }
    roomLeft.notify_all();
    thread.join();
}

// Nothing may escape from here, as an exception that leaves a thread ends the program. The outer
// loop repeats the film; a round without a single picture ends it, where it would otherwise spin
// forever.
void FilmReader::run(const std::string& path) {
    try {
        const auto data = adopt(Data::fromFile(path));
        if (!data) throw std::runtime_error("it can't be read");
        Decoder decoder(data.get());
        Picture picture;
        for (bool any = true; any; decoder.rewind()) {
            any = false;
            for (; decoder.next(picture); any = true) {
                if (!add(picture)) return;
            }
        }
        throw std::runtime_error("it has no pictures");
    } catch (const std::exception& error) {
        log("film %s: %s", path.c_str(), error.what());
    }
}

// Waits for room, queues the picture and gives back a used buffer, if there is one, for the next.
// False tells the thread to stop.
bool FilmReader::add(Picture& picture) {
    std::unique_lock lock(mutex);
    roomLeft.wait(lock, [this] { return stopped || waiting.size() < MostWaiting; });
    waiting.push_back(std::move(picture));
    picture = {};
    if (!shown.empty()) {
        picture = std::move(shown.back());
        shown.pop_back();
    }
    return !stopped;
}

// Takes the latest picture that is due and skips those before it: at time 0.1, with 0.04, 0.08 and
// 0.12 waiting, it gives 0.08. Each swap puts the picture held so far into the queue's place, from
// where its buffer goes back to the thread. False leaves the picture as it was.
bool FilmReader::take(double time, Picture& picture) {
    std::lock_guard lock(mutex);
    bool found = false;
    for (; !waiting.empty() && waiting.front().time <= time; found = true) {
        std::swap(picture, waiting.front());
        if (!waiting.front().rgba.empty()) shown.push_back(std::move(waiting.front()));
        waiting.pop_front();
    }
    if (found) roomLeft.notify_all();
    return found;
}

// A still that is already loaded shows at once; otherwise another thread reads it, and update()
// picks it up.
Film::Film(const std::string& path, const std::string& stillPath)
    : reader(std::make_unique<FilmReader>(path)), stillPath(stillPath) {
    const auto known = TextureStore::shared().find(stillPath);
    fillWindow(known.get());
    if (!known) still = std::async(std::launch::async, TextureStore::readFile, stillPath);
}

void Film::showStill() {
    // Asks without waiting, so no frame stalls. After get() the future is no longer valid, so the
    // still is handled once.
    if (!still.valid() || still.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
    const auto file = still.get();
    // A still that arrives after the first film picture must not cover it.
    if (!texture()) fillWindow(TextureStore::shared().addFile(stillPath, file.get()));
}

void Film::update(float dt) {
    showStill();
    if (reader->take(time, picture) &&
        screen->initWithRgba(picture.rgba.data(), picture.width, picture.height)) {
        fillWindow(screen.get());
    }
    // Time begins with the first picture, however long the phone takes to decode it.
    if (texture() == screen) time += dt;
}

void Film::fillWindow(Texture* picture) {
    setTexture(picture);
    if (!picture) return;
    const Size window = Screen::shared().windowSize();
    setPosition({window.width / 2, window.height / 2});
    // The larger scale covers the window and lets the rest hang over: for a window of 400 x 800, a
    // picture of 200 x 100 is scaled by 8, not 2, to 1600 x 800.
    setScale(std::max(window.width / picture->width(), window.height / picture->height()));
}

}  // namespace engine
