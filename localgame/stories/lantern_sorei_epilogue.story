// 星灯りの夜会　朝の灯籠ひろい
@chapter lantern_sorei_epilogue

@title "エピローグ" "朝の灯籠ひろい"
@background palace_garden_day show
@music calm
@wait 3

@sorei center
夜会の翌朝。庭に落ちた灯籠を、
　伯爵は、ひとつずつ拾っていた。

ソレイ(shy)「読んではいない。
　君の字を、さがしているだけだ。」

%NAME%「見つけて、どうするんですか。」

ソレイ(smile)「返事を書く。
　空は、筆不精だと聞いた。」

わたしは、かくしていた灯籠を差しだした。
　今朝、もうひとつ、書いたのだ。

ソレイ(shy tenderness)「……『来年も、となりで』。
　承知した。再来年も、書いておく。」
