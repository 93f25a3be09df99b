#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/Const.h"
#include "events/state/ItemEvent.h"

namespace rosarium {

// The event of the touch game and the scratch game.
struct CollectEvent : ItemEvent {
    struct CharaBase {
        std::string base_no, face_type;

        void Read(Fields& fields) { fields.Optional(NAMED(base_no, face_type)); }
    };

    // How the partner takes a touch.
    struct TouchBase {
        std::string effect_cd, effect_se_sheet, effect_se_cd;
        std::string message_text, voice_sheet, voice_cd;
        std::string base_no, face_type;

        std::string EffectSoundName() const { return GetSoundName(effect_se_sheet, effect_se_cd); }
        void Read(Fields& fields);
    };
    using BulkTouch = TouchBase;
    struct Pattern : TouchBase {
        int32_t touch_count = 0;  // the touch that shows it

        void Read(Fields& fields);
    };
    struct Marker {
        float x = 0, y = 0, rotation = 0;

        void Read(Fields& fields) { fields.Optional(NAMED(x, y, rotation)); }
    };

    struct Stage {
        int32_t stage_no = 0;
        std::string stage_name, bg_img_hash, bgm_cd;
        CharaBase chara_base;
        BulkTouch bulk_touch;
        std::vector<Pattern> pattern_list;  // one for each touch that the stage takes
        std::vector<Marker> marker_list;
        std::string voice_cd, voice_sheet, voice_text;

        std::string BgmSoundName() const { return BuildinBgmSheet::GetString(bgm_cd); }
        int NumRequiredTouches() const { return int(pattern_list.size()); }
        Option<const Pattern&> GetPatternByRemainCount(int remain) const;
        CharaBase GetCharaPatternByRemainCount(int remain) const;
        void Read(Fields& fields);
    };

    // The stages of one partner.
    struct Route {
        std::string route_cd, route_name, chara_cd, base_no, face_type;
        std::vector<Stage> stage_list;

        bool IsLastStage(int stageNo) const;
        void Read(Fields& fields);
    };

    struct FinishAction {
        std::string message_text, voice_sheet, voice_cd;

        void Read(Fields& fields) { fields.Optional(NAMED(message_text, voice_sheet, voice_cd)); }
    };
    struct ScratchChara {
        std::string chara_cd, before_base_no, after_base_no, bg_img_hash, bgm_cd;
        FinishAction finish_action;

        void Read(Fields& fields);
    };

    int32_t use_unit_count = 0;  // the items that one touch takes
    bool scratch_flg = false;
    std::vector<Route> route_list;
    std::vector<ScratchChara> scratch_chara_list;

    // Empty when a half is missing.
    static std::string GetSoundName(const std::string& sheet, const std::string& code);
    // How many touches so many items are good for.
    int64_t UsesOf(int64_t items) const { return use_unit_count == 0 ? 0 : items / use_unit_count; }
    Option<const Route&> FindRouteByRouteCode(std::string_view routeCode) const;
    void Read(Fields& fields);
};

}  // namespace rosarium
