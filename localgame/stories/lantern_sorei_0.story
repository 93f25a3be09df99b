// 星灯りの夜会　あて名のない招待
@chapter lantern_sorei
@dress evening

@title "星灯りの夜会" "あて名のない招待"
@background sky_lanterns show
@music event
@wait 3

@sorei center
夜会の支度は、すべて彼の指図だった。
　灯籠の数も、菓子の色も。

%NAME%「伯爵は、どこでご覧になるんですか。」

ソレイ(question)「庭の奥だ。
　音なら、よく聞こえる。」

%NAME%「……お迎えに、あがります。」

ソレイ(shy surprise)「私を、招くのか。
　私の夜会に。」
