// 星灯りの夜会　去年の灯籠
@chapter lantern_sorei_c
@dress evening

@title "秘密の結末" "去年の灯籠"
@background library_lamplight show
@music tender
@wait 3

@sorei center
ふたりの灯籠を見送って、書斎へ戻った。
　戸棚に、たたまれた灯籠があった。
　十五。どれも、白いままだ。

ソレイ(shy)「毎年、ひとつ買っていた。
　書くことが、なかっただけだ。」

%NAME%「いまから、書きましょう。」

ソレイ(question)「十五年ぶんも、あるだろうか。」

ひとつめに、彼は「金平糖」と書いた。
　ふたつめに、「つめたい手」と。

@picture study_sorei
@wait 3

ソレイ(tenderness)「困った。
　今夜のことだけで、足りなくなる。」

@effect 2 glimmer
その夜、書斎の窓からだけ、
　おくれた星が、十五のぼった。
