#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "foundations/Period.h"
#include "foundations/Record.h"

// Records of the server that several features read.
namespace rosarium {

// "story/special"
struct StorySpecial {
    struct Voice {
        int32_t Visible = 0;
        std::string Sheet;
        std::string VoiceCd;
        std::string VoiceText;

        void Read(Fields& fields) {
            fields.Optional("visible, sheet, voice_cd, voice_text", Visible, Sheet, VoiceCd, VoiceText);
        }
    };

    std::string SpecialStoryCd;
    std::string ChapterCd;
    std::string Route;
    std::string TicketCd;
    std::string CharaCd;
    std::string PresentCd;
    int32_t Type = 0;
    std::string Title;
    std::string GetSituation;
    int64_t StartedAt = 0;
    int64_t EndedAt = 0;
    Voice VoiceInfo;

    void Read(Fields& fields) {
        fields.Optional("special_story_cd, chapter_cd, route, ticket_cd, chara_cd, present_cd",
                        SpecialStoryCd, ChapterCd, Route, TicketCd, CharaCd, PresentCd);
        fields.Optional("type, title, get_situation, started_at, ended_at, messages", Type, Title,
                        GetSituation, StartedAt, EndedAt, VoiceInfo);
    }
};

// "specialvoice/mst"
struct SpecialvoiceMst {
    std::string SpecialVoiceCd;
    std::string VoiceCd;
    std::string Sheet;
    std::string CharaCd;
    std::string MessageText;
    std::string MessageTextOrigin;
    std::string GetSituation;

    void Read(Fields& fields) {
        fields.Optional("special_voice_cd, voice_cd, sheet, chara_cd", SpecialVoiceCd, VoiceCd, Sheet,
                        CharaCd);
        fields.Optional("message_text, message_text_origin, get_situation", MessageText, MessageTextOrigin,
                        GetSituation);
    }
};

// "special_voice_list" of "specialvoice/list"
struct SpecialvoiceList {
    std::string SpecialVoiceCd;
    int32_t ReadFlg = 0;  // 1: heard
    int64_t GetDate = 0;

    void Read(Fields& fields) {
        fields.Optional("special_voice_cd, read_flg, get_date", SpecialVoiceCd, ReadFlg, GetDate);
    }
};

// A voice that the player has received, with what the master knows of it.
struct SpecialVoice {
    SpecialvoiceMst master;
    int64_t getDate = 0;
    bool isNew = false;
};
// Leaves out what the master does not know.
std::vector<SpecialVoice> JoinSpecialVoices(const std::vector<SpecialvoiceList>& received,
                                            const Table<&SpecialvoiceMst::SpecialVoiceCd>& master);

// "appeal_list" of "event/appeal/get" and "collect/appeal/get": one pop-up each.
struct AppealData {
    std::string EventCd;
    std::string ModalTitle;

    void Read(Fields& fields) { fields.Optional("event_cd, modal_title", EventCd, ModalTitle); }
};

// "reward/info": a page where the player earns something.
struct RewardInfo {
    std::string RewardCd;
    int64_t StartedAt = 0;
    int64_t EndedAt = 0;  // 0: open-ended
    std::string WebviewUrl;

    void Read(Fields& fields) {
        fields.Optional("reward_cd, started_at, ended_at, webview_url", RewardCd, StartedAt, EndedAt,
                        WebviewUrl);
    }
    // By the time stamp of a reply.
    bool IsEnable(int64_t currentTime) const {
        return !RewardCd.empty() && !WebviewUrl.empty() &&
               InPeriod(currentTime, StartedAt, EndedAt, PeriodEnd::OutsideOrNone);
    }
};

}  // namespace rosarium
