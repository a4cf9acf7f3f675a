#include "standin/ads/PlaceholderVideo.h"

#include "core/locale/Locale.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "publisher_sdk/QuillstoneSDK.h"

REGISTER_COMPONENT(PlaceholderVideo)
REGISTER_ACTIONS(PlaceholderVideo, Close)

void PlaceholderVideo::Play(std::string_view forPlacement) {
    placement = forPlacement;
    QuillstoneSDK::Ads().videoOpened();
    StartRoutine(Run());
}

Routine PlaceholderVideo::Run() {
    // In real time: the game's own stands still under a video.
    for (float played = 0; played < seconds; played += Time::unscaledDelta()) {
        progress->SetFillAmount(played / seconds);
        countdown->SetText(Locale::GetString("String_standin_video_countdown", Math::CeilToInt(seconds - played)));
        co_await NextFrame();
    }
    QuillstoneSDK::Ads().videoRewarded(placement);
    whilePlaying->SetActive(false);
    whenFinished->SetActive(true);
}

void PlaceholderVideo::OnClosed() {
    QuillstoneSDK::Ads().videoClosed();
}
