// ライゴ　第一章　其の二
@chapter raigo_1
@next raigo_2_1
@mission

@title "第一話" "英雄のきらいな日"
@background market_street show
@music event
@sound crowd
@wait 3

今日は、川祭り。六年前の大水で、
　ひとりの死者も出なかったお祝いだ。

中洲に残された三十一人を、
　見習い騎士が、ひとりずつ背負って渡った。

その英雄は、樽のかげにいた。

@raigo center sulky
ライゴ「隠れてはいない。樽を警護している。」

『ライゴさま！　この子、五つになったの。
　あの夜、おなかにいた子ですよ』

小さな手が、花の首飾りを差しだす。
　彼は、刃物を受けとるように受けとった。

ライゴ(sad)「大きくなったな。走るなよ。転ぶ。」

@music calm
人波が去っても、その顔は青いままだった。

ライゴ(sad)「樽は、俺ひとりで足りる。
　君は、祭りを見てこい。」
? 手をひいて、祭りをぬけだす -> flee
? いっしょに樽を警護する -> stay

= flee
%NAME%「護衛対象が逃げます。
　ついてきてください。」

ライゴ(shy surprise)「おい、走るな！　まったく、
　逃げ足の、やさしいやつだ。」
-> rain

= stay
となりにしゃがんで、樽を見はった。
　樽は、たいへん無事だった。

ライゴ(shy tenderness)「……何も聞かないのか。
　君は、いい騎士になる。」
-> rain

= rain
@sound rain loop
@effect 1 rain
@filter dark
夕立が来た。迷子の手をひいてやるうちに、
　わたしのほうが、彼とはぐれた。

@raigo hide
@background castle_gate_dusk fade-in
@music tense
門に着いたのは、日没の一時間あと。
　ずぶ濡れの影が、橋を走ってきた。

@raigo center angry zoom-in
ライゴ「遅い！　川を三度さがした！」

@picture raigo_1
@wait 3

肩をつかむ手が、ふるえていた。

ライゴ(sorrow)「いるんだな。ここに、いるんだな。
　頼む。もう、ふやさないでくれ。」

%NAME%「ふやすって、何を……」

@picture off
ライゴ(sad)「帰ってこない人間をだ。」

ひとりの死者も、出なかったはずの町で、
　彼は、たしかにそう言った。
