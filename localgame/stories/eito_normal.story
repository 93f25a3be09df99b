@chapter eito_normal

@title "おまけの物語" "雪うさぎ座"
@background observatory_night show
@music tender
@wait 3

観測台の風は、思ったよりつめたい。

@eito center smile

エイト(smile joy)「正解。あたたかそうだ。
　雪うさぎが星を見にきたみたい。」

%NAME%「うさぎの星座も、ありますか？」

エイト(laugh)「あるよ。でも今夜、もうひとつふえた。」

彼は星図のすみに、小さな耳をふたつ
　描きたして、日付を入れた。
