#pragma once

#include <vorbis/vorbisfile.h>

#include <array>
#include <memory>
#include <optional>
#include <string>

#include "platform/Sound.h"

namespace engine {

// The samples of an Ogg Vorbis file in stereo at the mixing rate, round and round when it has a loop.
class OggReader {
  public:
    static constexpr int rate = 44100;
    using Frame = std::array<float, 2>;

    // Throws when it is no such file.
    explicit OggReader(std::shared_ptr<const std::string> bytes);
    ~OggReader() { ov_clear(&_file); }
    OggReader(const OggReader&) = delete;
    OggReader& operator=(const OggReader&) = delete;

    // Without points: those that the file names, else all of it.
    void Loop(std::optional<SoundLoop> points);
    // False at the end.
    bool Next(Frame& frame);
    // Passes over frames without decoding them. False when the end has come.
    bool Skip(int frames);

  private:
    bool NextOfFile(Frame& frame);
    bool Decode();
    int64_t End() const { return _loop ? _loop->end : _length; }
    int64_t Number(const char* comment);

    std::shared_ptr<const std::string> _bytes;
    size_t _offset = 0;
    OggVorbis_File _file{};
    int64_t _length = 0;
    std::optional<SoundLoop> _loop;

    int64_t _at = 0;           // the sample of the file that comes next
    float** _block = nullptr;  // decoded samples from there on, by channel
    int _blockAt = 0;
    int _blockEnd = 0;
    int _channels = 0;
    bool _isElsewhere = false;  // the decoder is not at _at

    // Other rates than ours are rare: a straight line between two samples does.
    double _step = 1;  // samples of the file to one of ours
    double _part = 2;  // the way from one to the other; from 1 on, the next sample is due
    double _owed = 0;  // what Skip has not passed over yet
    Frame _from{}, _to{};
};

}  // namespace engine
