/*
 * Shows the state of a chapter's mission, letter and other point of view as icons in its row. Each
 * setter derives everything from the status it is given and sets all of its nodes, on or off.
 * Nothing is remembered between calls, so an icon can be given another chapter without being
 * reset; a node added later has to be set in every case too.
 */
#include "story/catalogue/list/ChapterIcons.h"

#include "engine/scene/Description.h"
#include "engine/view/Group.h"
#include "foundations/LanguageManager.h"
#include "records/Mission.h"

namespace rosarium {

REGISTER_COMPONENT(MissionIcon);
REGISTER_COMPONENT(LetterIcon);
REGISTER_COMPONENT(PovButton);

void MissionIcon::Describe(Description& d) {
    d.Field("avatar", &MissionIcon::_avatar)
        .Field("parameter", &MissionIcon::_parameter)
        .Field("secret", &MissionIcon::_secret)
        .Has(MEMBERS(MissionIcon, _image, _emblem, _name, _clearMark, _occuredMark, _normalStory,
                     _storyButton, _secretStoryButton));
}

void MissionIcon::SetMission(const UserChapterStatus& status) {
    // A mission that is not visible matches no type, so all three flags below are then false.
    auto is = [&mission = status.Master.mission](MissionType type) {
        return mission.IsVisible && Mission::TypeFromString(mission.type) == type;
    };
    const bool isAvatar = is(MissionType::Avatar), isParameter = is(MissionType::Parameter),
               isSecret = is(MissionType::SpecialStoryAnnouncement),
               isCleared = status.ClearedMission.NonEmpty();
    // A cleared avatar mission shows exactly one of these two nodes, depending on whether the
    // premium story is available.
    _storyButton->SetActive(isAvatar && isCleared && status.IsPremiumStoryAvailable);
    _normalStory->SetActive(isAvatar && isCleared && !status.IsPremiumStoryAvailable);
    _secretStoryButton->GetNode().SetActive(isSecret && isCleared);
    // The button appears once the mission is cleared, but reacts only while the story is
    // available.
    _secretStoryButton->SetInteractable(status.IsSecretStoryAvailable);

    // A parameter mission keeps its emblem after it is cleared, since no story takes its place
    // here. The other two give way to their story nodes.
    _image->SetActive(isParameter || ((isAvatar || isSecret) && !isCleared));
    // Whatever is neither avatar nor parameter gets the secret emblem; the name below falls back
    // in the same way.
    _emblem->SetSprite(isAvatar ? _avatar : isParameter ? _parameter : _secret);
    _emblem->SetAlpha(isSecret ? 0.5f : 1);
    const char* name = isAvatar      ? "CHAPTER_MISSION_AVATAR"
                       : isParameter ? "CHAPTER_MISSION_PARAMETER"
                                     : "CHAPTER_SECRET";
    _name->SetText(Localize(isCleared ? "CHAPTER_MISSION_CLEARED" : name));
    _clearMark->SetActive(isCleared);
    _occuredMark->SetActive(status.IsMissionActive && !isCleared);
}

void LetterIcon::Describe(Description& d) {
    d.Has(MEMBERS(LetterIcon, _noLetterImage, _inactiveImage, _unacquiredImage, _letterButton));
}

void LetterIcon::SetLetter(LetterStatus status) {
    using enum LetterStatus;
    _noLetterImage->SetActive(status == None);
    // Locked turns on two images, this one and the unacquired one; Inactive turns on only this.
    _inactiveImage->SetActive(status == Inactive || status == Locked);
    _unacquiredImage->SetActive(status == Locked);
    _letterButton->SetActive(status == Readable || status == ReadableByPastReceived);
}

void PovButton::Describe(Description& d) { d.Has(MEMBERS(PovButton, _povFace, _locked, _canBuy)); }

void PovButton::SetState(PovStatus status) {
    using enum PovStatus;
    bool isOffered = status == CanBuy || status == Readable || status == ReadableByPastPurchasement;
    _povFace->GetNode().SetActive(status != None);
    _povFace->SetInteractable(isOffered);
    // Locked is drawn at 0.5, a purchase from an earlier round at 0.75, and CanBuy and Readable at
    // full strength. None also comes to 0.5, but its node is off.
    _povFace->Get<Group>()->SetAlpha(!isOffered ? 0.5f : status == ReadableByPastPurchasement ? 0.75f : 1);
    _locked->SetActive(status == Locked);
    _canBuy->SetActive(status == CanBuy);
}

}  // namespace rosarium
