#pragma once

#include <string>

#include "records/CharaMst.h"
#include "records/PictureOf.h"
#include "story/catalogue/StoryVoices.h"

namespace rosarium {

// Whose story has been read, for the pages that close it.
struct SceneContext {
    std::string CharaCode;
    std::string ChapterVoiceCharaCode;  // who has the face and the voice in that chapter
    StoryVoices Voices;

    Option<Voice> FindVoice(const std::string& section) const {
        return Voices.Find(section, CharaMstExtension::GetOriginalCharaCd(ChapterVoiceCharaCode), CharaCode);
    }
    PictureFile Face() const { return PictureOf::CharaFace(ChapterVoiceCharaCode); }
};

}  // namespace rosarium
