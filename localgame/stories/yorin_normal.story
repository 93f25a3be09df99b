@chapter yorin_normal

@title "おまけの物語" "半音だけ"
@background ballroom show
@music tender
@wait 3

晩餐の広間に、ワルツが流れている。

@yorin center smile

ヨリン(smile teasing)「いいね、その色。
　長調だ。それも、とびきり朝の。」

%NAME%「弾きまちがえませんでしたね。」

ヨリン(laugh)「宮廷楽士をなめちゃいけない。」

けれど、わたしが席についたとたん、
　ワルツは半音だけ、高くなった。
