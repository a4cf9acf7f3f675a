#!/bin/bash
# Two games in one guild on one server: founding, applying, chat, ranks, donations, a kick, and a server that is killed.
source "$(dirname "$0")/common/several_games.sh"

for name in ann bob; do
    play $name <<END
include common/unguided.play
finish Miss_PvE_06_Jacksonville
settle
give Item_001_Token 500
give Item_004_Sugarlof 400
tap TabBar/Tabs/Guild
await Ways/Create
wait 0.5s
END
done

# say NAME TEXT
say() {
    play "$1" <<END
tap Line/Input
type "$2\n"
wait 2s
END
}

play ann <<END
tap Ways/Create
wait 0.5s
tap Type/Private
tap Buttons/Create
await Line/Input
END
play bob <<END
tap Ways/Find
tap Search/Query
type "My Guild\n"
await Found/Guild_0
wait 0.5s
tap Guild_0/Join
await "Applied"
END
play ann <<END
tap GuildTabs/Home
await Application_0
tap Application_0/Accept
await Members/Member_1
wait 0.5s
tap Members/Member_1
tap Choices/Promote
await "Coleader"
wait 0.5s
tap GuildTabs/Chat
END
play bob <<END
await "was promoted"
await Actions/Edit
END
say bob "Thanks for having me"
play ann <<<'await "Thanks for having me" 2s'

kill_server
start_server
play ann <<<"wait 10s"
say ann "Wipe your feet"
play bob <<END
await "Wipe your feet"
tap GuildTabs/Donations
wait 0.5s
tap Donation_0/Donate
wait 1s
tap Donation_0/Donate
wait 1s
tap Donation_0/Donate
wait 1s
tap Donation_0/Donate
wait 1s
tap Donation_0/Donate
await DonationReward_0/Claim
wait 0.5s
tap DonationReward_0/Claim
wait 2s
back
wait 0.5s
expect-no DonationReward_0/Claim
END

# Signing in changes the hosted user, and the chat goes on.
play ann <<END
back
tap TopBar/Settings
tap Facebook/Login/Press
include common/sign_in_as_ann.play
await "Log out"
wait 2s
back
tap TabBar/Tabs/Guild
await "Wipe your feet"
END
say ann "Pack your things"
play ann <<END
expect Out/Bubble
tap GuildTabs/Home
wait 0.5s
tap Members/Member_1
tap Choices/Kick
await "Members: 1/24"
END
play bob <<END
await "Recommended guilds"
await Ways/Find
wait 0.5s
include common/join_guild.play
wait 0.5s
expect-no "Wipe your feet"
END
say bob "Any room here"
play bob <<<"expect Out/Bubble"

# A server that is killed has lost none of it.
quit ann bob
kill_server
start_server
play ann <<END
settle
tap TabBar/Tabs/Guild
await "was kicked"
expect "Pack your things"
tap GuildTabs/Donations
await "Guild XP: 50/"
END
play bob <<END
settle
tap TabBar/Tabs/Guild
await "Any room here"
tap GuildTabs/Donations
await "Limit reached"
expect-no DonationReward_0/Claim
END
quit ann bob
