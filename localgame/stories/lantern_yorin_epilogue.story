// 星灯りの夜会　アンコールは朝に
@chapter lantern_yorin_epilogue

@title "エピローグ" "アンコールは朝に"
@background palace_garden_day show
@music calm
@wait 3

@yorin center
夜会の翌朝。窓の下で、
　小さな調弦の音がした。

ヨリン(smile greeting)「おはよう。アンコールの出前です。
　……頼まれてないけど。」

%NAME%「みんな、起きてしまいます。」

ヨリン(laugh)「だから、弾かない。
　弾くふりだけ。聴こえる？」

音のない弓が、ゆっくり動く。
　ふしぎと、昨夜の曲だとわかった。

ヨリン(shy tenderness)「……いま、君、同じところで
　息をしたね。それが聴きたかった。」
