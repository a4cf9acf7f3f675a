/*
 * Keeps the player's answer about personal adverts in the preferences and runs the dialog that
 * asks for it. While the question is open, OnStart fills the labels from local texts and then
 * looks for newer ones, which are written to a file and read back by the same Fill. Show either
 * opens the window or calls back at once; the buttons end in Answer, which stores the choice and
 * destroys the dialog.
 */
#include "telemetry/licensor/screens/AdConsentPopup.h"

#include "engine/base/Assets.h"
#include "engine/base/Strings.h"
#include "engine/codec/Records.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/platform/Platform.h"
#include "engine/platform/Preferences.h"
#include "engine/text/Label.h"
#include "engine/time/Clock.h"
#include "publisher_sdk/ServerAddress.h"
#include "telemetry/licensor/CoppaGdprCompliance.h"
#include "telemetry/licensor/DataCollection.h"
#include "telemetry/licensor/LicensorSettings.h"

namespace Veltra {

REGISTER_COMPONENT(AdConsentPopup)
REGISTER_ACTIONS(AdConsentPopup, OptIn, OptOut, LearnMore)

namespace {

constexpr char kConsentTag[] = "[VELRX Consent]";
constexpr char kGrantedKey[] = "ADS_CONSENT_GRANTED";
constexpr char kLastCheckKey[] = "ADS_CONSENT_LAST_UPDATE_CHECK";
// Must differ from the stored answers, 0 for refused and 1 for granted, or a refusal would be
// asked again.
constexpr int kUnanswered = -1;
constexpr int kSecondsBetweenChecks = 86400;

bool IsUnanswered() {
    return Preferences::GetInt(kGrantedKey, kUnanswered) == kUnanswered;
}

Files::Path DownloadedTexts() {
    return Platform::dataFolder() / "AdConsentTranslations.json";
}

std::string SystemLanguageName() {
    static const OrderedMap<std::string, std::string> names = {
        {"en", "ENGLISH"}, {"ru", "RUSSIAN"},    {"de", "GERMAN"}, {"fr", "FRENCH"}, {"es", "SPANISH"},
        {"it", "ITALIAN"}, {"pt", "PORTUGUESE"}, {"nl", "DUTCH"},  {"pl", "POLISH"}, {"sv", "SWEDISH"}};
    return names.ValueOr(Device::current().language, "UNKNOWN");
}

// The list must not be empty; Fill checks that. The system's language wins, then an entry named
// DEFAULT, then the first. With FRENCH, DEFAULT and GERMAN, a Polish device gets DEFAULT.
const ConsentText::Localization& ChooseLanguage(const List<ConsentText::Localization>& texts) {
    const ConsentText::Localization* fallback = &texts[0];
    for (const ConsentText::Localization& entry : texts) {
        if (entry.language == SystemLanguageName()) return entry;
        if (entry.language == "DEFAULT") fallback = &entry;
    }
    return *fallback;
}

}  // namespace

void AdConsentPopup::OnStart() {
    // The order matters: a duplicate stops before it reads the preferences, and an answered
    // question costs neither a file read nor a request.
    if (!BecomeInstance() || !IsUnanswered()) return;
    Fill();
    StartRoutine(FetchTexts());
}

// A downloaded file takes precedence; one that cannot be parsed is logged and the shipped texts
// are used instead.
ConsentText AdConsentPopup::ReadTexts() const {
    if (const std::optional<std::string> downloaded = Files::ReadIfExists(DownloadedTexts())) {
        try {
            return FromJson<ConsentText>(*downloaded);
        } catch (const CodecError& error) {
            Log(kConsentTag, fmt::format("Failed to parse updated localization file: {}", error.what()));
        }
    }
    return FromJson<ConsentText>(Assets::Read(baseTranslations));
}

void AdConsentPopup::Fill() {
    const ConsentText record = ReadTexts();
    if (record.texts.empty()) return Log(kConsentTag, "Error parsing consent localization");
    lastLocalUpdate = Strings::TryParse<int>(record.lastUpdated).value_or(0);
    const ConsentText::Localization& texts = ChooseLanguage(record.texts);
    txtHeader->SetText(texts.header);
    txtBody->SetText(texts.body);
    txtLearnMore->SetText(texts.learnMoreText);
    txtConfirm->SetText(texts.confirmText);
    txtOptInBtn->SetText(texts.optInText);
    txtOptOutBtn->SetText(texts.optOutText);
    txtOptOutDetails->SetText(texts.optOutDetails);
    learnMoreLink = texts.learnMoreLink;
}

Routine AdConsentPopup::FetchTexts() {
    const int64_t now = Clock::UtcNow().ToUnixSeconds();
    // With the last check at 1000000, a start at 1050000 stops here, as 50000 is under 86400; one
    // at 1086400 goes on.
    if (now - Preferences::GetInt(kLastCheckKey) < kSecondsBetweenChecks) co_return;
    const HttpResponse reply = co_await Http::Get(LicensorSettings::CollectorUrl(
        fmt::format("/prod/getconsenttranslations?lastUpdate={}&lang={}", lastLocalUpdate, SystemLanguageName())));
    if (!reply.ok()) {
        Log(kConsentTag, "Request error: " + reply.error);
        co_return;
    }
    // Stored only after a successful reply, so a failed request does not use up the day, while a
    // reply without new texts does.
    Preferences::SetInt(kLastCheckKey, Math::TruncateToInt(static_cast<double>(now)));
    const Value answer = Json::TryParse(reply.body).value_or(Value());
    if (!answer.IsMap() || answer["statusCode"].ToString() == "204" || !answer["body"].IsString()) co_return;
    // The body is itself a text of JSON and is saved as it came. It must be written before Fill,
    // which reads the file.
    Files::Write(DownloadedTexts(), answer["body"].AsString());
    Fill();
}

void AdConsentPopup::LearnMore() {
    Platform::OpenUrl(learnMoreLink.starts_with('/') ? ServerAddress::Root() + learnMoreLink : learnMoreLink);
}

void AdConsentPopup::Show(Callback onPopupClosed) {
    if (IsUnanswered()) {
        if (CoppaGdprCompliance::IsGdprCountry(DataCollection::GetCountry().value_or(""))) {
            // Kept until Answer runs it. This branch needs a live instance; the others work
            // without one.
            instance->onPopupClosed = std::move(onPopupClosed);
            return instance->window->SetActive(true);
        }
        Preferences::SetInt(kGrantedKey, 1);
    }
    if (onPopupClosed) onPopupClosed();
}

bool AdConsentPopup::HasGrantedConsent() {
    return Preferences::GetInt(kGrantedKey) == 1;
}

void AdConsentPopup::Answer(bool granted) {
    // Stored before the callback runs, so that HasGrantedConsent already gives the new answer
    // there.
    Preferences::SetInt(kGrantedKey, granted);
    if (onPopupClosed) onPopupClosed();
    window->SetActive(false);
    Destroy(&gameObject());
}

}  // namespace Veltra
