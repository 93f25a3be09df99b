/*
 * Decodes an Ogg Vorbis file held in memory and converts it to the mixing rate. Next draws samples
 * through NextOfFile, which has Decode fetch a new block when the last is used up. They share the
 * position _at: Skip and the jump back in a loop only change it and set _isElsewhere, and the
 * decoder seeks when Decode next needs samples.
 */
#include "platform/OggReader.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <cstring>
#include <stdexcept>

namespace engine {

OggReader::OggReader(std::shared_ptr<const std::string> bytes) : _bytes(std::move(bytes)) {
    ov_callbacks memory{
        .read_func = [](void* to, size_t size, size_t count, void* self) -> size_t {
            auto& reader = *static_cast<OggReader*>(self);
            // Shortened near the end; a read of 0 tells the library that the file is over.
            size_t length = std::min(size * count, reader._bytes->size() - reader._offset);
            std::memcpy(to, reader._bytes->data() + reader._offset, length);
            reader._offset += length;
            return size ? length / size : 0;
        },
        .seek_func =
            [](void* self, ogg_int64_t offset, int from) {
                auto& reader = *static_cast<OggReader*>(self);
                auto size = static_cast<ogg_int64_t>(reader._bytes->size());
                offset += from == SEEK_CUR   ? static_cast<ogg_int64_t>(reader._offset)
                          : from == SEEK_END ? size
                                             : 0;
                if (offset < 0 || offset > size) return -1;
                reader._offset = static_cast<size_t>(offset);
                return 0;
            },
        .close_func = nullptr,
        .tell_func = [](void* self) { return static_cast<long>(static_cast<OggReader*>(self)->_offset); },
    };
    if (ov_open_callbacks(this, &_file, nullptr, 0, memory) != 0)
        throw std::runtime_error("no Ogg Vorbis file");
    _length = ov_pcm_total(&_file, -1);
    const long own = ov_info(&_file, -1)->rate;
    const char* fault = _length <= 0                   ? "it ends before its first sample"
                        : own < 8'000 || own > 192'000 ? "nobody records at such a rate"
                                                       : nullptr;
    if (fault) {
        // The destructor does not run when a constructor throws, so the decoder is released here.
        ov_clear(&_file);
        throw std::runtime_error(fault);
    }
    // A file at 22050 gives 0.5: two of our frames for each of its samples.
    _step = static_cast<double>(own) / rate;
}

void OggReader::Loop(std::optional<SoundLoop> points) {
    // A missing comment counts as 0, so a file without LOOPLENGTH has start equal to end, fails
    // the test below and loops as a whole.
    if (!points) points = {Number("LOOPSTART"), Number("LOOPSTART") + Number("LOOPLENGTH")};
    bool makesSense = points->start >= 0 && points->start < points->end && points->end <= _length;
    _loop = makesSense ? *points : SoundLoop{0, _length};
}

int64_t OggReader::Number(const char* comment) {
    const char* text = vorbis_comment_query(ov_comment(&_file, -1), comment, 0);
    return text ? std::atoll(text) : 0;
}

bool OggReader::Next(Frame& frame) {
    if (_step == 1) return NextOfFile(frame);
    // _part starts at 2, so the first call loads two samples and begins at 0, exactly on the
    // first. With a step of 0.5 the next frame lies at 0.5; then 1 is reached, one more sample is
    // loaded and _part is 0 again.
    for (; _part >= 1; --_part) {
        _from = _to;
        if (!NextOfFile(_to)) return false;
    }
    for (size_t side = 0; side < frame.size(); ++side) {
        frame[side] = std::lerp(_from[side], _to[side], static_cast<float>(_part));
    }
    _part += _step;
    return true;
}

bool OggReader::NextOfFile(Frame& frame) {
    if (_blockAt == _blockEnd && !Decode()) return false;
    // Mono goes to both sides; of more than two channels only the first two are heard.
    frame = {_block[0][_blockAt], _block[_channels > 1 ? 1 : 0][_blockAt]};
    ++_blockAt;
    ++_at;
    return true;
}

bool OggReader::Decode() {
    if (_loop && _at >= _loop->end) {
        _at = _loop->start;
        _isElsewhere = true;
    }
    if (_isElsewhere && ov_pcm_seek(&_file, _at) != 0) return false;
    _isElsewhere = false;
    long count = OV_HOLE;  // a damaged place is passed over
    // Already at the end, this does not run, and the negative OV_HOLE makes the method return
    // false below.
    while (count == OV_HOLE && _at < End()) {
        count =
            ov_read_float(&_file, &_block, static_cast<int>(std::min<int64_t>(End() - _at, 4096)), nullptr);
    }
    if (count <= 0) return false;
    _channels = ov_info(&_file, -1)->channels;
    _blockAt = 0;
    _blockEnd = static_cast<int>(count);
    return true;
}

bool OggReader::Skip(int frames) {
    // The fraction is carried over: 3 frames at a step of 0.5 make 1.5, so one sample is passed
    // now and 0.5 stays owed.
    _owed += frames * _step;
    auto whole = static_cast<int64_t>(_owed);
    _owed -= static_cast<double>(whole);
    _at += whole;
    // May pass several rounds at once: in a loop from 100 to 300, position 750 becomes 100 + 650 %
    // 200 = 150.
    if (_loop && _at >= _loop->end) _at = _loop->start + (_at - _loop->start) % (_loop->end - _loop->start);
    _isElsewhere = true;
    _blockAt = _blockEnd = 0;
    // Makes Next load both samples anew instead of blending from the place that was left.
    _part = 2;
    return _at < End();
}

}  // namespace engine
