// ソレイ　第三章　其の二
@chapter sorei_3
@mission

@title "第三話" "差出人の名前"
@background palace_garden_moonless show
@filter dark
@music tense
@sound rain loop
@effect 1 rain
@wait 3

雨のなか、彼はつぼみに傘をさしかけて、
　自分は、ずぶ濡れで立っていた。

@sorei center sad tremble
ソレイ(question)「……寒くは、ないか。」

%NAME%「寒いのは、あなたでしょう。」

手帳を差しだすと、彼は目をふせた。

%NAME%「招待状に名前がなかったのは、
　このためですか。」

ソレイ「花が咲けば、私は君を知らない男になる。
　そんな男の名を、覚えさせたくなかった。」

ソレイ(sorrow)「……いや、ちがうな。
　書けば、呼んでほしくなる。」

@sound off rain
@effect 1 drizzle
@music tender
雨が、細くなった。

ソレイ(normal)「父が逝った冬も、庭を継いだ朝も、
　私は一度も、凍えずにすんだ。」

ソレイ(sad)「あたたかいと思うたびに、
　君が寒いのだと、わかるんだ。」

ソレイ(smile tenderness)「だから、返したい。
　私が君にあげられる、唯一のものだ。」
? 「こわくないんですか」 -> afraid
? 「勝手すぎます」 -> scold

= afraid
ソレイ(sad sorrow)「こわい。
　朝、目がさめると、まず君の名を言う。」

ソレイ(shy)「言えると、うれしくて、
　もう一度言う。」
-> knife

= scold
%NAME%「あげたものを返すなんて、失礼です。
　七つのわたしに、あやまって。」

ソレイ(surprised surprise)「すまない。
　怒られるとは、手帳に書いていなかった。」
-> knife

= knife
@sorei normal
彼は、小さな包みをわたしの手にのせた。
　柄のすりへった、接ぎ木のナイフ。

ソレイ「おばあさまの形見だ。
　忘れないうちに、渡しておく。」

包み紙に、なつかしい字があった。
　『ひとつしかないものは、分けてふやす』

彼の十五年を、まっすぐ受けとるか。
　それとも、だれも試していない道を行くか。

@effect 1 off
@filter off
@background palace_garden_moon_almost_full fade-in
@effect 2 glimmer
雲が切れた。
　月は、あとほんの少しで、満ちる。
