// Not for players: every value of every field once, so that a run through it has tried all that a story can do.
@chapter rehearsal
@mission

// 1
@background castle_gate_dusk show color 3A2144
@music calm at-once
@cutin letter show
@sorei center show nod
ソレイ「幕があがる。」

// 2
@background ballroom fade-in
@cutin off hide
@sound letter
@sorei hide
@yorin left fade-in startle
@effect 1 petals 0 100 -1
ヨリン(smile greeting)「%NAME%さん、
　聞こえる？」

// 3
@background fade-out
@cutin letter fade-in
@yorin fade-out
@sorei right from-right
@popup 1 heart 0 200
@shake turn
ソレイ(sad question)「灯りが消えた。」

// 4
@background music_room show
@cutin off fade-out
@music off
@sorei to-right
@yorin left from-left bump
@effect 1 glimmer 50 50 0
@flash
ヨリン(laugh joy)「稲妻だ！」

// 5
@cutin chara_sorei from-right
@music tender after 1
@yorin to-left
@sorei center from-top roll 2
@popup 1 glimmer 10 20
@filter light
@window shake 0.3 20 10
ソレイ(surprised surprise)「まぶしい。」

// 6
@background hide
@cutin off to-right
@sound rain loop
@sorei to-top
@yorin left from-bottom
@effect 1 off
@filter dark
ヨリン(shy)「暗い。」

// 7: a title and no words
@background library_lamplight
@cutin chara_sorei from-left
@yorin to-bottom
@sorei center zoom-in
@popup 1 off
@filter off
@shake pulse
@title "稽古" "二幕目"
@wait 0.5

// 8
@background white-out
@cutin off to-left
@sorei zoom-out stagger
@auto 0.5
ソレイ(angry)「白い。」

// 9
@background palace_garden_day
@cutin letter from-top
@sound off rain
@sorei jump shock
@color mono
ソレイ(sulky)「色がない。」

// 10
@background st_market_wide pan left right 1
@cutin off to-top
@sorei slide-left
@color sepia
ソレイ(normal)「古い写真のようだ。」

// 11
@background st_market_wide scroll 0.1 0.05
@cutin letter from-bottom
@sorei slide-center stare
@color off
ソレイ(smile teasing)「街が流れていく。」

// 12
@cutin off to-bottom
@sorei slide-right
@shake grow
ソレイ「さて、どちらへ。」
? 右へ -> curtain
? 左へ -> curtain

// 13
= curtain
@cutin letter at-once
@music off stop
@sorei tremble in-front
ソレイ(laugh farewell)「幕がおりる。」
