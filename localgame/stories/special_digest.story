// 「四人と過ごす夜」の試し読み
@chapter special_digest

@title "試し読み" "四人と過ごす夜"
@background library_lamplight show
@music calm
@wait 3

書庫のソファで目をとじていると、
　足音が、ひとつ、またひとつ。

@eito left smile
エイト「しーっ。起こしたら、負けだからね。」

@raigo right angry
ライゴ「いつから勝負になった。」

@sorei center
ソレイ(smile)「……では、私は勝つつもりでいよう。」

寝たふりの夜は、まだ長い。
-> end
