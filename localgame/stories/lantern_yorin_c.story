// 星灯りの夜会　十三曲目
@chapter lantern_yorin_c
@dress evening

@title "秘密の結末" "十三曲目"
@background lantern_wall show
@music tender
@wait 3

@yorin center
ろうそくが消える前に、彼は立った。
　「ここじゃ、だめだ」と、目で言って。

@background sky_lanterns fade-in
だれもいない湖のほとりで、
　彼は椅子を、空のほうへむけた。

ヨリン(smile)「夜会の曲は、十二まで。
　十三曲目は、譜面がないんだ。」

%NAME%「どうして、ですか。」

ヨリン(shy)「聴くひとが、決まってなかったから。」

弓が、弦にのる。はじめて聴くのに、
　わたしの歩く速さと、同じだった。

@picture encore_yorin
@wait 3

ヨリン(tenderness)「拍手は、いらない。
　来年も、そこにいて。」

@effect 2 glimmer
最後の灯籠が、ふたりの上で、
　聴きおわるまで待っていた。
