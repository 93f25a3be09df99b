// エイト　第一章　其の二
@chapter eito_1
@next eito_2_1
@mission

@title "第一話" "教本どおり"
@background market_street show
@music home
@sound crowd
@wait 3

@eito center smile
エイト(greeting)「再現実験をします。若い男女が
　ふたりで行動するときの、文献はこれ。」

『紳士のための交際教本』。
　八十年前の本だった。

エイト(normal)「第一章、天気をほめる。
　よくやっているね、雲。」

エイト「第二章、婦人が水たまりに困ったら、
　上着を敷く。」

%NAME%「晴れていますけど。」

エイト(laugh teasing)「だいじょうぶ。水も持ってきた。」

自作の水たまりに上着を敷く学者を見て、
　わたしは、おなかが痛くなるほど笑った。

@eito surprised stare
彼はまた、止まっていた。

エイト(shy)「……やられた。また三秒だ。
　つ、次。第三章、手をつなぐ。」

差しだされた手は、角度まで挿絵と同じ。

エイト(shy)「ここで婦人が、手をのせる。
　と、教本には書いてある。」
? 挿絵のとおりに、手をのせる -> book
? 教本をとじて、手をひっぱる -> close

= book
エイト(shy tenderness)「……落丁だ。手の離しかたが、
　どこにも書いてない。」
-> tent

= close
エイト(surprised surprise)「わっ、待って、そっちは載ってない！」

エイト(shy)「載ってない道にも、
　焼き栗屋って、あるんだね。」
-> tent

= tent
広場に出ると、縞の天幕が立っていた。
　旅の一座が、太鼓を鳴らしている。

『さあさあ、お立ちあい！
　ここでひとつ、問題です！』

@music off
@eito sad
つないだ手が、すっと冷えた。

%NAME%「エイトの口ぐせと、同じ……」

エイト(smile)「よくある文句さ。今日はここまで。
　夜は観測だ。あたたかくしておいで。」

@eito hide
@background palace_garden_moonless fade-in
@music tense
その晩、わたしのつぼみのとなりで、
　彼のつぼみは、七つになっていた。

わたしが笑った回数を、ふと数えた。
