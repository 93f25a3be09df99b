// 序章　其の一
@chapter prologue
@next prologue_2

@title "序章" "差出人のない招待状"
@background castle_gate_moonlight show
@music calm
@wait 3

招待状には、差出人の名前がなかった。

@sound letter
@cutin letter from-bottom
『宵月の庭に、一輪だけ、
　あなたの名の薔薇がつぼみをつけました』

『咲くところを、
　どうか見てやってください』

@cutin off
いたずらだと思った。
　便箋から、祖母の庭の香りがするまでは。

あの庭は、もうどこにもないのに。

@yorin from-left
ヨリン(laugh greeting)「やあ、来た来た！
　ほらね、門番さん。僕の勝ちだ。」

門番「……今夜の一杯は、私のおごりですな。」

%NAME%「賭けて、いたんですか？」

ヨリン(shy teasing)「ごめん、ごめん。
　君が来るほうに、有り金ぜんぶ。」

ヨリン(smile)「僕はヨリン。この城の楽士だよ。
　弾くのが仕事で、しゃべるのが趣味。」

%NAME%「この手紙をくださったのは、
　あなたですか？」

@yorin jump
ヨリン(laugh)「まさか！　僕なら、
　もっと甘い言葉を便箋三枚ぶん書く。」

ヨリン(smile)「書いたのはね、字はきれいなのに、
　名前を書く勇気がなかった人。」

@sound footsteps
@yorin slide-right
@sorei left in-front
ソレイ「聞こえている、ヨリン。」

@yorin startle
ヨリン(surprised surprise)「うわ、出た。」

@yorin normal
そのひとはわたしを見て、口をひらいて、
　何も言わずに、またとじた。

ソレイ(greeting)「……ソレイという。
　この庭を預かっている。」

ソレイ(sad question)「遠くまで、よく来てくれた。
　寒くは、なかったか。」
? 「少しだけ」と答える -> cold
? 「平気です」と笑う -> fine

= cold
@sorei shy
言いおわる前に、
　肩にショールがかかっていた。
　ずっと、手に持って待っていたらしい。

ヨリン(laugh joy)「速い！
　いま、手が見えなかったよ。」
-> garden

= fine
ソレイ(normal)「……そうか。」

@sorei shy
彼は、手に持っていたショールを、
　そっと背中にかくした。

ヨリン(laugh joy)「ソレイ、耳が赤い。」
-> garden

= garden
ソレイ(sulky)「……行こう。
　月が、まだ高いうちに。」

@sorei hide
@yorin hide
@background palace_garden_moonlight fade-in
@music tender
@effect 1 petals
門をくぐると、風の匂いが変わった。

見わたすかぎりの薔薇が、
　そろって月のほうを向いている。

@yorin right smile
ヨリン(smile tenderness)「ロザリウムへようこそ。ここの薔薇は、
　人がなくした思い出から咲くんだ。」

ヨリン「忘れたかったことも、
　忘れたくなかったことも、みんなね。」

%NAME%「でも、わたしは、
　何も忘れてなんて――」

@yorin normal
言いかけて、気がついた。

七つの夏だけが、ない。

@sorei left normal
ソレイ「……ここだ。」

まだかたいつぼみの下に、小さな札。
　わたしの名前が書いてある。

雨に消えるたび、書きなおしたのだろう。
　同じ文字が、幾重にも重なっていた。

%NAME%「……あなたが、ずっと？」

ソレイ(shy tenderness)「名前は、呼ばれないと
　枯れてしまうから。」

@effect 1 off
@effect 2 glimmer
風がやんだ。

つぼみがわたしのほうへ、
　ゆっくりと首をかしげた。
