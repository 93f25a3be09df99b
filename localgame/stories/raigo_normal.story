@chapter raigo_normal

@title "おまけの物語" "髪がまだだ"
@background palace_garden_moonlight show
@music tender
@wait 3

かわいた服で庭へ出ると、
　雨あがりの薔薇が光っていた。

@raigo center normal

ライゴ(normal greeting)「着がえたな。よし。
　いや、よくない。髪がまだだ。」

大きな手ぬぐいが、頭にふってきた。

%NAME%「自分でふけます。」

ライゴ(shy)「知っている。動くな。」

その手はもう、ふるえていなかった。
