#!/bin/bash
# Two games in one raid team on one server: each sees the other's node live, and only one of them gets a node.
source "$(dirname "$0")/common/several_games.sh"

play ann <<END
include common/all_open.play
include common/found_guild.play
END
play bob <<END
include common/all_open.play
tap TabBar/Tabs/Guild
await Ways/Find
wait 0.5s
tap Ways/Find
tap Search/Query
type "My Guild\n"
await Found/Guild_0
wait 0.5s
tap Guild_0/Join
await "Applied"
END

join_team="tap Room_0/View
tap Body/Join
await Nodes/3/StartHere
wait 1s"
choose_supply_run="tap Nodes/3/Icon
include common/raid_launch.play"

play ann <<END
tap GuildTabs/Home
await Application_0
tap Application_0/Accept
await Members/Member_1
wait 0.5s
include common/start_raid.play
$join_team
$choose_supply_run
END
play bob <<END
await Actions/Leave
wait 0.5s
tap Actions/Raids
await Active/Rows/Raid_Easy
expect "1/8"
tap Active/Rows/Raid_Easy
await "Ends in"
wait 1s
$join_team
$choose_supply_run
tap MinePicker/Screen/Content/Start
await Nodes/3/Strip/Bar
END
play ann <<END
tap MinePicker/Screen/Content/Start
await Message/Ok
wait 0.5s
tap Message/Ok
back
await Nodes/3/Strip/Bar
tap Nodes/3/Icon
await "Engaged by"
expect-no "Launch"
wait 0.5s
back
END
play bob <<END
tap Nodes/3/Icon
wait 0.5s
tap Buttons/Video
await AdVideo/Claim
tap AdVideo/Claim
await "Collect"
wait 1s
END
play ann <<<'await "Completed" 60s'
play bob <<END
tap "Collect"
include common/take_reward.play
END
play ann <<END
await Nodes/3/Done
expect "4%"
await Nodes/6/StartHere
END
quit ann bob
