#!/bin/bash
# A game saved before there were events, a tournament or guilds goes on, and meets their tutorials one after the other.
set -euo pipefail
runner=$(realpath "$1")
cd "$(dirname "$0")"
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT
cp ../fixtures/solo_game/* "$folder"

"$runner" --data-dir "$folder" ${OPTIONS:-} <<END
await "Take me there" 20s
expect-owned Item_001_Token 670
expect-owned Item_004_Sugarlof 285
wait 0.5s
back
await "Gifts and contests"
include common/first_gift.play
follow "other crews" 60s
tap TabBar/Tabs/Guild
await "Open guilds let you"
wait 1s
tap 270 400
wait 0.5s
include common/join_guild.play
wait 0.5s
tap TabBar/Tabs/Rules
await "rules of their own"
wait 1s
tap RuleTabs/Raid
settle
tap Left/Tournament
await Column/Ok
wait 0.5s
tap Column/Ok
await "Pick your league for the week"
away 1s
finish Miss_PvE_08_NewOrleans
settle
tap TabBar/Tabs/Guild
await Line/Input
wait 1s
tap GuildsMenu/Screen/Header/CloseButton
await "more than small talk"
END
