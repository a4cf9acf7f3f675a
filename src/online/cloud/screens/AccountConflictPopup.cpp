#include "online/cloud/screens/AccountConflictPopup.h"

#include "core/locale/Locale.h"
#include "core/time/TimerUtility.h"
#include "engine/base/Strings.h"
#include "engine/text/Label.h"
#include "engine/text/Utf8.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"
#include "online/cloud/CloudManagerRunner.h"
#include "ui/widgets/ButtonWrapper_UI2.h"

REGISTER_COMPONENT(AccountConflictPopup)

namespace {

std::string Highlighted(std::string_view text) {
    return fmt::format("<color=#F3BE42>{}</color>", text);
}

// A game that was begun in this run has no save time yet.
std::string SaveTimeText(std::string_view saveTs) {
    const int64_t seconds = Strings::TryParse<int64_t>(saveTs).value_or(-1);
    if (seconds <= 0 || seconds > DateTime::Max().ToUnixSeconds()) return Locale::GetString("String_no_save_time");
    return DateTime::FromUnixSeconds(seconds).ToLocalTime().ToString(Locale::GetString("String_full_date_pattern"));
}

}  // namespace

void AccountConflictPopup::SetConflictData(const ConflictInfo& i_local, const ConflictInfo& i_online) {
    const LoginType provider = CloudManagerRunner::instance()->GetActiveCloudProviderType();
    localButton->SetButtonText(Utf8::ToUpper(Locale::GetString("String_local")));
    localButton->SetActionCallback(i_local.resolveAction);
    onlineButton->SetButtonText(Utf8::ToUpper(provider == LoginType::None ? "Cloud" : EnumName(provider)));
    onlineButton->SetActionCallback(i_online.resolveAction);
    SetConflictText(*descriptionLocal, i_local.conflictInfo);
    SetConflictText(*descriptionOnline, i_online.conflictInfo);
}

void AccountConflictPopup::SetConflictText(Label& label, const AccountConflictInfo& info) {
    const Mission* mission = MissionManager::FindMission(info.currentMission);
    if (!mission) mission = MissionManager::FindMission(MissionId::FTUE);
    const int64_t played = Strings::TryParse<int64_t>(info.timePlayed).value_or(0);
    label.SetText(Strings::Join(
        {info.device, SaveTimeText(info.saveTs), "", Locale::GetString("String_Time_Played") + ":",
         Highlighted(TimerUtility::FormatSeconds(played, true)), "",
         Locale::GetString("String_most_advanced_mission") + ":", Highlighted(mission->LocalizedLocation()),
         Highlighted(Locale::GetString("String_stage") + ":" + info.currentStage)},
        "\n"));
}

void AccountConflictPopup::CleanUp() {
    localButton->SetActionCallback(nullptr);
    onlineButton->SetActionCallback(nullptr);
}
