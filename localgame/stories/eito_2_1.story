// エイト　第二章　其の一
@chapter eito_2
@next eito_2_2

@title "第二話" "八番目の出しもの"
@background palace_garden_moonlight show
@music calm
@wait 3

@eito center
エイト「あれが如雨露座。となりが、迷子座。
　見える星は、ぜんぶ名前を言えるよ。」

%NAME%「エイトの名前は、
　どの星からもらったんですか？」

エイト(smile)「……いい質問だ。星じゃなくて、番付。
　火吹き男の次で、踊る熊の前。」

@eito hide
@background market_street
@color sepia
@music tense
――縞の天幕。木箱の上に、小さな男の子。

『八番、忘れない坊や！
　ここでひとつ、問題です！』

客が読みあげた数字を、百桁、逆から言う。
　拍手。銅貨。その晩のスープ。

『いいか、八番。わからない、と言ったら
　その町に置いていくからな』

@background palace_garden_moonlight
@color off
@eito center
エイト「五年で、一万と九十問。全問正解。
　十一で先代の伯爵が、引きとってくれた。」

エイト(smile)「すばらしい記憶力だ、ってね。
　ほら、どこへ行っても、これが家賃。」

%NAME%「いつも先に、問題を出すのは……」

エイト(sad sorrow)「出す側にいれば、
　きかれずに済むからだよ。」

忘れられない、ということは、
　木箱のつめたさも、今夜のことなのだ。

エイト(smile)「はい、八番の話はおしまい。
　次は、どの星がいい？」
? 何もきかずに、星を見る -> stars
? 新しい星座を、でっちあげる -> invent

= stars
問題も、答えもない時間が流れた。
　肩に、そっと重みがかかった。

エイト(shy tenderness)「黙ってても、いていいんだ。」
-> buds

= invent
%NAME%「あの八つで、エイト座。
　いちばんいい場所です。熊より前。」

エイト(shy joy)「学会が怒るよ。
　もう、一生そうとしか見えない。」
-> buds

= buds
@music tender
@picture eito_1
@wait 3

彼が星図をひらいた。金で刷られた星が、
　月をうけて、頁からあふれだす。

うれしくて、笑いかけた。
　彼の目が、また三秒、遠くなった。

@effect 2 glimmer
足もとで、ぽつん、と音がした。
　二十個目の、つぼみだった。

@music off
@picture off
エイト(sad)「ふえかたが、速すぎる。」
