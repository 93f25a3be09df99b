// エイト　第一章　其の一
@chapter eito_1
@next eito_1_2

@title "第一話" "薔薇のない学者"
@background library_lamplight show
@music home
@wait 3

自分のつぼみのことを調べに書庫へ行くと、
　本の山が、くずれてしゃべった。

@eito center from-bottom laugh
エイト(question)「ここでひとつ問題です。
　ぼくは何時間、埋まっていたでしょう？」

%NAME%「助けを呼びましょうか。」

エイト(smile greeting)「正解は六時間。ぼくはエイト。
　星と古文書と、たいていのことの専門家。」

六時間埋まって、本は開いたままだ。
　思わず、ふきだしてしまった。

@eito surprised stare
彼は三秒ほど、止まった。

エイト(normal)「……ええと。そう、薔薇の話だ。
　この国で、庭に一本もないのはぼくだけ。」

エイト(smile teasing)「何ひとつ、忘れないからね。
　四年前の今日の昼食は、豆。四十一粒。」

@eito slide-right
@sound door
豆の話が三年目に入ったころ、扉があいた。

@sorei left
ソレイ「エイト。札を一枚、書いてきた。
　いましがた、君のつぼみがついた。」

@music off
@eito surprised startle
エイト(surprise)「まさか。」

@sorei fade-out
彼は凍りついて、人生を頭から点検した。

@eito slide-center
紅茶が冷めるころ、青い顔で口をひらいた。

@music calm
エイト(sad)「ない。さっき、君と話してる途中の三秒。
　そこだけ、頁がやぶれてる。」
? 「わたしと、おそろいですね」 -> same
? 「いっしょに解きましょう」 -> solve

= same
エイト(shy)「ひと夏と三秒を、おそろいって言う？
　……言うのか。ちょっと、息ができた。」
-> case

= solve
エイト(shy joy)「容疑者が、助手に立候補するなんて。
　前例がない。採用。」
-> case

= case
エイト(laugh)「よし、おもしろくなってきた！
　原因がわかるまで、君を研究させて。」

はしゃいだ声だった。
　本を持つ手だけが、ふるえていた。
