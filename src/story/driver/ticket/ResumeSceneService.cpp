/*
 * Rebuilds the stage for a reading that goes on at a saved scene. Resume walks the ticket from its
 * first scene towards the saved one, logs the lines that were surely read and lets a
 * SceneResumeContext gather what lasts beyond each scene. The driver then gets the gathered things
 * as commands, and after them those of the ticket. UpdateContext has to see the scenes in reading
 * order and before the first GetCommand, because later scenes override earlier ones and Prepare
 * runs only when asked.
 */
#include "story/driver/ticket/ResumeSceneService.h"

#include <algorithm>
#include <set>

#include "story/driver/ticket/StoryResources.h"

namespace rosarium {

void SceneResumeContext::UpdateContext(const StoryScene& scene) {
    // A scene without Bgm keeps the remembered one; one whose Bgm will not be played clears it.
    if (scene.Bgm) _bgm = scene.Bgm.Filter(&Scenes::Bgm::WillBePlayed);
    // A sound played once leaves a remembered loop alone, while Stop clears it.
    if (scene.Se && scene.Se->Effect != Scenes::Se::Play)
        _se = scene.Se.Filter([](auto& se) { return se.Effect == Scenes::Se::Loop; });
    for (const Scenes::AnimationEffect& effect : scene.AnimationEffects) {
        // Each channel keeps one animation at most: a new one replaces it, and one without an
        // effect just ends it.
        std::erase_if(_animationEffects, [&](auto& running) { return running.Channel == effect.Channel; });
        if (effect.Effect) _animationEffects.push_back(effect);
    }
    _cutIn = scene.CutIn.Filter(CutinCommandGenerator::WillShow);
}

CommandSequence SceneResumeContext::Prepare() {
    co_yield AnimationCommandGenerator::Generate(_animationEffects);
    co_yield SoundCommandGenerator::GenerateBgm(_bgm);
    co_yield SoundCommandGenerator::GenerateSe(_se);
    // A cut-in has come in long ago.
    Option<Scenes::CutIn> cutIn =
        _cutIn.Map([](auto& shown) { return Scenes::CutIn{shown.ImageName, Scenes::CutIn::Show}; });
    if (cutIn) co_yield CutinCommandGenerator::Generate(cutIn);
}

std::unique_ptr<INovelCommand> SceneResumeContext::GetCommand(NovelContext& context) {
    // After an abort the remaining commands of Prepare are skipped.
    if (!_ticket->IsAborted())
        if (auto command = _commands.Next()) return std::move(*command);
    return _ticket->GetCommand(context);
}

namespace {

struct PassedScene {
    const StoryScene* Scene;
    bool IsRead;  // for certain; otherwise another answer may have led round it
};

bool LeadsTo(const StoryTicket& ticket, const std::string& from, const std::string& to) {
    auto leads = [&](auto& scene) {
        // With the number of all scenes as the limit, the search is not cut short. ScenesAhead
        // leaves out its start, hence the separate test for equal codes.
        return std::ranges::any_of(ScenesAhead(ticket, scene, ticket.Scenes.size()),
                                   [&](auto* next) { return next->Code == to; });
    };
    return from == to || ticket.Find(from).Exists(leads);
}

// The scenes before the saved one, as the reader has come through them.
Generator<PassedScene> FilterScenes(const StoryTicket& ticket, std::string lastSceneCode,
                                    Option<int> selectionId) {
    // Holding the saved code from the start ends the walk before that scene is yielded; the same
    // test ends a walk that runs in a circle.
    std::set<std::string> seen{lastSceneCode};
    std::string code = ticket.FirstSceneCode();
    bool isRead = true;
    while (auto scene = ticket.Find(code)) {
        if (!seen.insert(code).second) co_return;
        co_yield PassedScene{&*scene, isRead};
        code = scene->NextSceneCode;
        if (scene->Choices.empty()) continue;
        auto answer = FirstOption(scene->Choices, [&](auto& option) { return selectionId == option.Id; });
        if (!answer) {
            // Whatever he said, the stage looked the same when he came here.
            isRead = false;
            // Say A leads to B, whose answers 1 and 2 lead to C and D, and both lead to the saved
            // E. Without a known answer the walk takes 1: A and B count as read, C does not.
            answer = FirstOption(scene->Choices, [&](auto& option) {
                return LeadsTo(ticket, option.NextScene, lastSceneCode);
            });
        }
        if (!answer) co_return;
        code = answer->NextScene;
    }
}

}  // namespace

std::shared_ptr<ICommandProvider> ResumeSceneService::Resume(NovelContext& context,
                                                             std::shared_ptr<StoryTicket> ticket,
                                                             const Option<std::string>& lastSceneCode,
                                                             Option<int> selectionId) {
    selectionId.ForEach([&](int id) { ticket->ReserveChoice(id); });
    if (!lastSceneCode.Exists([&](auto& code) { return ticket->Find(code).NonEmpty(); })) return ticket;

    ticket->SetSceneCode(*lastSceneCode);
    auto resumed = std::make_shared<SceneResumeContext>(ticket);
    auto scenes = FilterScenes(*ticket, *lastSceneCode, selectionId);
    while (auto passed = scenes.Next()) {
        const Scenes::Speech& speech = passed->Scene->Speech;
        // A scene on a presumed branch still shapes the stage below, but its text stays out of the
        // log.
        if (passed->IsRead)
            speech.Text.ForEach([&](auto& text) {
                context.TextLog.Add({text, speech.Speaker, speech.Voice, TextIdentity{passed->Scene->Code}});
            });
        resumed->UpdateContext(*passed->Scene);
    }
    context.TextLog.Commit();
    return resumed;
}

}  // namespace rosarium
