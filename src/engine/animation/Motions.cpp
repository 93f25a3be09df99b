/*
 * Reads the motions of a layout into tracks of timed keys and works out a track's value at a given
 * time. MotionReader goes through the blocks motion by motion, part by part, and gathers the part
 * names of all motions in one list, to whose indices the tracks refer. Once the list is complete,
 * it asks the Reading to fill in the nodes. Track::At then finds the keys around a time and holds,
 * blends evenly or glides between them, relying on the rising times that ForEachKey enforces.
 */
#include "engine/animation/Motions.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

namespace engine {
namespace {

using markup::Block;
using Kind = markup::Value::Kind;
using Property = Motion::Property;

// In the order of Motion::Property: ReadTrack turns the index of a name straight into the enum
// value.
constexpr std::array<std::string_view, 7> propertyNames{"at",     "rotation",     "scale", "alpha",
                                                        "active", "interactable", "sprite"};

// The slope with which a soft curve passes its middle one of three keys: level where it turns.
float Slope(float before, float at, float after, float timeBefore, float timeAfter) {
    // The values 0, 10, 4 turn at 10, and 0, 0, 4 start from a flat stretch: in both cases the
    // product is not positive and the curve is level at the middle key.
    if ((at - before) * (after - at) <= 0) return 0;
    float slope = (after - before) / (timeBefore + timeAfter);
    // So that it never swings beyond a key.
    float most = 3 * std::min(std::abs(at - before) / timeBefore, std::abs(after - at) / timeAfter);
    // For the values 0, 1, 40, one second apart, the mean slope is 20, but the limit is 3 * min(1,
    // 39) = 3.
    return std::clamp(slope, -most, most);
}

// A cubic curve between keys next - 1 and next that meets both values and both slopes. There must
// be a key on each side, so next runs from 1 to the last index. From 0 to 10 with level ends, a
// quarter of the way in time gives 1.5625, not 2.5.
float Glide(std::span<const Motion::Key> keys, size_t next, float time, float Vector2::* axis) {
    auto value = [&](size_t i) { return keys[i].value.number.*axis; };
    auto slope = [&](size_t i) {
        // Level at the first and last key, so that a motion sets off and comes to rest gently.
        if (i == 0 || i + 1 == keys.size()) return 0.0f;
        return Slope(value(i - 1), value(i), value(i + 1), keys[i].time - keys[i - 1].time,
                     keys[i + 1].time - keys[i].time);
    };
    float length = keys[next].time - keys[next - 1].time, t = (time - keys[next - 1].time) / length;
    float from = value(next - 1), to = value(next), way = to - from;
    // Slopes are per second while t runs from 0 to 1 over the whole stretch, hence the factor.
    float leave = slope(next - 1) * length, arrive = slope(next) * length;
    return from + t * (leave + t * (3 * way - 2 * leave - arrive + t * (leave + arrive - 2 * way)));
}

class MotionReader {
  public:
    MotionReader(Reading& reading, Motions& out) : _reading(reading), _out(out) {}

    void Read(const Block& block) {
        auto motions = std::make_shared<std::vector<Motion>>();
        for (const Block& each : block.children) motions->push_back(ReadMotion(each, block.children));
        for (const markup::Property& property : block.properties) Unknown(property);
        _out.all = std::move(motions);
        // References are filled in later, so the list must not grow any more.
        _out.parts.resize(_parts.size());
        for (size_t i = 0; i < _parts.size(); ++i) {
            // The block's name serves as the id of the node. The callbacks keep references to the
            // elements of _out.parts, so its storage has to last until they have run.
            markup::Value id{.kind = Kind::Name, .place = _parts[i]->place, .text = _parts[i]->name};
            _reading.WhenBuilt(id, [&ref = _out.parts[i]](Node& node) { ref = node; });
        }
    }

  private:
    Motion ReadMotion(const Block& block, std::span<const Block> all) {
        Motion motion{.name = std::string(block.name)};
        // Below zero means that no length is given, since 0 is a length one may write.
        float length = -1;
        for (const markup::Property& property : block.properties) {
            if (property.name == "length") {
                FieldReader<float>::Read(_reading, property.values, length);
            } else if (property.name == "loops") {
                FieldReader<bool>::Read(_reading, property.values, motion.loops);
            } else if (property.name == "steady") {
                FieldReader<bool>::Read(_reading, property.values, motion.steady);
            } else if (property.name == "next") {
                // Looked up among all blocks and not only those read so far, so a motion may name
                // one that stands further down.
                if (FieldReader<std::string>::Read(_reading, property.values, motion.next) &&
                    std::ranges::find(all, motion.next, &Block::name) == all.end())
                    _reading.Problem(property.place, fmt::format("there is no motion \"{}\"", motion.next));
            } else if (property.name == "when") {
                ReadNumber(property, motion);
            } else if (property.name == "texts") {
                ReadTexts(property, motion);
            } else {
                Unknown(property);
            }
        }
        for (const Block& part : block.children)
            for (const markup::Property& property : part.properties) ReadTrack(motion, part, property);
        // ReadTrack drops tracks without keys, so there is a last key here.
        for (const Motion::Track& track : motion.tracks)
            motion.length = std::max(motion.length, track.keys.back().time);
        for (const Motion::Text& text : motion.texts) motion.length = std::max(motion.length, text.time);
        // A written length wins over the keys, whether longer or shorter. With the last key at 0.5
        // and a length of 0.8, the last values stand for another 0.3 seconds.
        if (length >= 0) motion.length = length;
        return motion;
    }

    // From `selected 2` come the number "selected" and the numberIs 2, both of which
    // Animator::SetNumber compares.
    void ReadNumber(const markup::Property& property, Motion& motion) {
        Values values = property.values;
        if (!FieldReader<std::string>::Read(_reading, values.first(1), motion.number)) return;
        if (values.size() != 2) return _reading.Problem(property.place, "a name and its number wanted");
        FieldReader<int>::Read(_reading, values.subspan(1), motion.numberIs);
    }

    void ReadTexts(const markup::Property& property, Motion& motion) {
        ForEachKey(property, 1, [&](float time, Values values) {
            Motion::Text text{time};
            if (FieldReader<std::string>::Read(_reading, values, text.text))
                motion.texts.push_back(std::move(text));
        });
    }

    void ReadTrack(Motion& motion, const Block& part, const markup::Property& property) {
        auto name = std::ranges::find(propertyNames, property.name);
        if (name == propertyNames.end()) return Unknown(property);
        // The part is entered in the list even if the track turns out to have no keys and is
        // dropped.
        Motion::Track track{PartIndex(part), Property(name - propertyNames.begin())};
        size_t numbers = track.property == Property::At || track.property == Property::Scale ? 2 : 1;
        ForEachKey(property, numbers, [&](float time, Values values) {
            Motion::Key key{time};
            // A key whose value cannot be read is left out, and the reading goes on with the next
            // one.
            if (ReadValue(track.property, values, key.value)) track.keys.push_back(std::move(key));
        });
        if (!track.keys.empty()) motion.tracks.push_back(std::move(track));
    }

    bool ReadValue(Property property, Values values, Motion::Value& out) {
        switch (property) {
            case Property::At:
            case Property::Scale: return FieldReader<Vector2>::Read(_reading, values, out.number);
            case Property::Rotation:
            case Property::Alpha: return FieldReader<float>::Read(_reading, values, out.number.x);
            case Property::Sprite: return FieldReader<SpriteRef>::Read(_reading, values, out.sprite);
            case Property::Active:
            case Property::Interactable: break;
        }
        // Kept as 1 or 0 in number.x, which SetValue in Animator.cpp compares with 0.
        bool flag = false;
        if (!FieldReader<bool>::Read(_reading, values, flag)) return false;
        out.number.x = flag;
        return true;
    }

    // `time value …, time value …`, each with so many values, each later than the one before.
    template <class Use>
    void ForEachKey(const markup::Property& property, size_t count, Use use) {
        Values values = property.values;
        // For `at`, count is 2: the nine values of `0 0 0, 0.2 0 -24, 0.5 0 0` make three keys. No
        // values at all pass as no keys.
        if (values.size() % (count + 1) != 0)
            return _reading.Problem(property.place, fmt::format("each key of '{}' is a time and {} value{}",
                                                                property.name, count, count == 1 ? "" : "s"));
        float last = -1;
        for (; !values.empty(); values = values.subspan(count + 1)) {
            float time;
            if (!FieldReader<float>::Read(_reading, values.first(1), time)) return;
            // Two equal times would make a stretch of length 0, by which Glide and At divide. The
            // second test is for times such as -0.5, which still lie above the initial -1. Keys
            // before the faulty one have been used already.
            if (time <= last || time < 0)
                return _reading.Problem(values[0].place, "the times must rise, from 0 on");
            last = time;
            use(time, values.subspan(1, count));
        }
    }

    // A name that occurs in several motions gets one index, so they share one reference to the
    // node.
    size_t PartIndex(const Block& part) {
        auto found = std::ranges::find(_parts, part.name, &Block::name);
        if (found != _parts.end()) return found - _parts.begin();
        _parts.push_back(&part);
        return _parts.size() - 1;
    }

    void Unknown(const markup::Property& property) {
        _reading.Problem(property.place, fmt::format("motions have no property \"{}\"", property.name));
    }

    Reading& _reading;
    Motions& _out;
    std::vector<const Block*> _parts;
};

}  // namespace

Motion::Value Motion::Track::At(float time, bool isSteady) const {
    // The first key later than time. With keys at 0, 0.2 and 0.5, a time of 0.2 gives next = 2, so
    // a key counts from its very moment.
    size_t next = std::ranges::upper_bound(keys, time, {}, &Key::time) - keys.begin();
    if (next == 0) return keys.front().value;
    const Key& last = keys[next - 1];
    // Properties from Active on switch at their keys and cannot be blended. This leans on the
    // order of the enum, where At, Rotation, Scale and Alpha come first.
    if (next == keys.size() || property >= Property::Active) return last.value;
    if (isSteady) {
        // For a rotation from 0 at 0 to 360 at 4, a time of 1 gives 0.25 and so 90 degrees.
        float part = (time - last.time) / (keys[next].time - last.time);
        return {Lerp(last.value.number, keys[next].value.number, part)};
    }
    return {{Glide(keys, next, time, &Vector2::x), Glide(keys, next, time, &Vector2::y)}};
}

bool FieldReader<Motions>::Read(Reading& reading, Values values, Motions& out) {
    if (!reading.Expect(values, Kind::Block)) return false;
    MotionReader(reading, out).Read(*values[0].block);
    return true;
}

}  // namespace engine
