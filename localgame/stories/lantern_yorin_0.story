// 星灯りの夜会　十二曲のあとで
@chapter lantern_yorin
@dress evening

@title "星灯りの夜会" "十二曲のあとで"
@background sky_lanterns show
@music event
@wait 3

@yorin center
楽士の席は、毎年同じ場所にある。
　灯籠の空に、ちょうど背をむける場所。

%NAME%「見たことが、ないんですか。」

ヨリン(smile teasing)「お客さんの顔で、わかるよ。
　みんな、口があくから。」

%NAME%「休憩は、いつですか。」

ヨリン(shy surprise)「十二曲目のあと。
　……え。さらってくれるの？」
