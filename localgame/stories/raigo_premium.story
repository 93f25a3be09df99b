@chapter raigo_premium

@title "特別編" "護衛の距離"
@background palace_garden_moonlight show
@music tender
@wait 3

選んだ着がえは、宵薔薇のドレスだった。
　裾をつまんで、夜の庭へ出る。

@raigo center surprised

ライゴ(surprised surprise)「遅……」

いつものひとことが、途中で消えた。

%NAME%「お待たせしました。」

ライゴ(shy)「待ってはいない。……月を見ていた。」

月は、彼の背中のほうに出ている。

ライゴ(normal)「護衛は三歩うしろと決まっている。
　先を歩け。」

濡れた敷石に、かかとがすべった。
　声をあげるより早く、腕の中にいた。

%NAME%「三歩うしろでは……」

ライゴ(sulky)「三歩では、間にあわん。
　いま、規則を変えた。」

%NAME%「何歩に？」

ライゴ(shy tenderness)「零歩だ。手を出せ。
　それから、その服は、よく似合っている。」

庭をひとまわりするあいだ、
　団長はひとことも、話さなかった。

手だけは、一度もはなさなかった。
