// 星灯りの夜会　朝の灯籠ひろい
@chapter lantern_sorei_epilogue_digest

@title "エピローグ" "朝の灯籠ひろい"
@background palace_garden_day show
@music calm
@wait 3

@sorei center
夜会の翌朝。庭に落ちた灯籠を、
　伯爵は、ひとつずつ拾っていた。

ソレイ(shy)「読んではいない。
　君の字を、さがしているだけだ。」

つづきは、エピローグで。
