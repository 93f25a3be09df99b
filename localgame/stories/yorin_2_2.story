// ヨリン　第二章　其の二
@chapter yorin_2
@mission

@title "第二話" "はじめまして"
@background palace_garden_moon_almost_full show
@music calm
@effect 1 petals
@wait 3

演奏会の前の晩。つぼみの歌に、
　ヴァイオリンが、小さく重なっていた。

歌は、毎晩同じ場所でとぎれる。
　弓も、そこで止まった。

@yorin center
%NAME%「つづきは、ないんですか。」

ヨリン(smile)「昔話でいい？　夏の最後の日、
　僕は君に言った。つづきは明日、って。」

ヨリン(normal)「その夜、君は凍えていたソレイに、
　夏をまるごと、あげたんだ。」

@yorin hide
@effect 1 off
@background castle_gate_dusk
@color sepia
@music tender
――翌朝。徹夜の楽譜をにぎって、
　男の子が、門まで走ってくる。

馬車の窓から、女の子が首をかしげる。
　『……だあれ？』

男の子は、楽譜を背中にかくした。
　そして、生まれてはじめて、上手に笑った。

『はじめまして！　気をつけて帰ってね』

@background palace_garden_moon_almost_full
@color off
@effect 1 petals
@yorin center sad
ヨリン「君は正しかった。あいつは助かった。
　僕も、あいつが大好きだ。」

ヨリン(sorrow)「ただ、君があげちゃった夏にはさ、
　僕も、いたんだけどな。」

@yorin smile
彼は笑った。あの朝、門の前で覚えた、
　上手な笑いかただった。

ヨリン「……なんてね。
　はい、昔話はおしまい。」
? 「ごめんね」と袖をつかむ -> sleeve
? 「怒ってください」 -> anger

= sleeve
ヨリン(shy tenderness)「あやまらないで。
　そういう君だから、曲にしたんだ。」
-> ink

= anger
ヨリン(angry)「ひどいよ！　徹夜したのに！
　二番まで、あったのに！」

ヨリン(shy)「……わ。出た。
　十のときの声のままだ。」
-> ink

= ink
ヨリン(normal)「君が戻ってから、だめなんだ。
　あいつと話す君を見ると、音がにごる。」

ヨリン(smile)「だから明日、線を引く。あさってには
　世界一いい友だちになってるよ。」

%NAME%「わたしの気持ちは、
　聞いてくれないんですか。」

ヨリン(sad farewell)「ごめん。その賭けだけは、
　負けたら、笑える自信がない。」

@yorin fade-out
彼の十五年を、最後まで聴きとどけるか。
　それとも、終わらせてなんかやらないか。

@effect 2 glimmer
つぼみの歌が、いつもの場所で、とぎれた。
