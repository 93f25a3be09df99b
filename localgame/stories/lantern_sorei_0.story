// 星灯りの夜会　あて名のない招待
@chapter lantern_sorei
@dress evening

@title "星灯りの夜会" "あて名のない招待"
@background palace_garden_moonless show
@music calm
@wait 3

夜会の支度は、すべて彼の指図だった。
　灯籠の数も、菓子の色も。

その伯爵が、灯りのないほうへ、
　ひとりで歩いていく。

@sorei center
%NAME%「ソレイは、どこで見るんですか。」

ソレイ(question)「庭の奥だ。
　音なら、よく聞こえる。」

%NAME%「では、お迎えにあがります。」

ソレイ(shy surprise)「私を、招くのか。
　私の夜会に。」
