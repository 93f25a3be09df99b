// ソレイ　第二章　其の二
@chapter sorei_2
@next sorei_3_1

@title "第二話" "さむいなら"
@background palace_garden_moon_waxing show
@music calm
@effect 1 petals
@wait 3

その夜ひらきかけた花びらは、
　ふちに、霜をつけていた。

@sorei center sad
ソレイ「夏の、最後の夜だ。
　見れば、君は私を嫌いになる。」
? 「手をにぎっていて」 -> hold
? 「それはわたしが決めます」 -> decide

= hold
ソレイ(shy tenderness)「わかった。
　ふりほどかれるまでは、離さない。」

その手は、前より少しだけ、ぬるかった。
-> memory

= decide
ソレイ(surprised)「君は、変わらないな。」

ソレイ(smile)「あの夜も、そうやって
　ひとりで決めてしまった。」
-> memory

= memory
@flash
@sorei hide
@effect 1 off
@color sepia
@music tender
――八月なのに、庭じゅうが凍っている。

庭守の心は、庭にうつる。
　あの日、伯爵夫人のお葬式があった。

銀の髪の男の子は、一日じゅう泣かずに、
　りっぱですねと、ほめられていた。

その子がいま、噴水のかげで、
　唇をまっ青にして、ひざを抱えている。

『……さむい』

たったひとつの、弱音だった。
　七つのわたしは、上着を持っていなかった。

『じゃあ、わたしの夏をあげる』

『ことしのはね、すごくいいやつだよ。
　ソレイが、いっぱい入ってるから』

@effect 2 glimmer
霜がとけていく。男の子の頬に色が戻り、
　やっと、大きな声で泣きだした。

@color off
@effect 1 petals
@sorei center sad
気がつくと、おとなの彼が、
　叱られるのを待つように立っていた。

%NAME%「嫌いになんて、なりません。
　七つのわたしを、ほめてやりたい。」

%NAME%「あなたが『さむい』って
　言ってくれて、うれしかったんです。」

ソレイ(surprised)「私が、そう言ったのか。」

@music off
%NAME%「え？」

@sorei smile tremble
彼は笑おうとした。
　吐く息が、白かった。

ソレイ(sad sorrow)「教えてくれないか。
　私は、何をあやまりたかったのだろう。」
