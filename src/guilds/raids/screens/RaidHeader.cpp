#include "guilds/raids/screens/RaidHeader.h"

#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "guilds/GuildsRaidsManager.h"
#include "guilds/raids/client/RaidInstance.h"
#include "guilds/screens/GuildCountdown.h"

REGISTER_COMPONENT(RaidProgressBar)
REGISTER_COMPONENT(RaidProgressBarWithTrophy)
REGISTER_COMPONENT(RaidHeader)

namespace {

int WholePercent(float fraction) {
    return Math::TruncateToInt(fraction * 100);
}

}  // namespace

void RaidProgressBar::UpdateBar(float percent) {
    barFill->SetFillAmount(percent);
    percentText->SetText(fmt::format("{}%", WholePercent(percent)));
}

void RaidProgressBarWithTrophy::UpdateBar(float percent) {
    RaidProgressBar::UpdateBar(percent);
    for (const TrophyStruct& trophy : trophyList)
        trophy.trophyImage->SetSprite(WholePercent(percent) < trophy.percent ? lockTrophy : unlockTrophy);
}

void RaidHeader::Initialize(const RaidModel& raid, const RaidInstance* running) {
    titleText->SetText(raid.name);
    UpdateBar(GuildsRaidsManager::GetRaidCompletion(running));
    if (!running) return countdown->ShowDuration("String_RaidDuration", raid.durationSeconds);
    countdown->UpdateTime(running->endsAt(),
                          {GuildsRaidsManager::instance().get(), &GuildsRaidsManager::HideAllContentInterfaces});
}
