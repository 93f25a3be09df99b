// 「四人と過ごす夜」の試し読み: the opening of special_1
@chapter special_digest

@title "試し読み" "四人と過ごす夜"
@background library_lamplight show
@music calm
@wait 3

書庫で、うたた寝をした。
　目はさめたのに、起きそびれている。

@eito left smile
エイト「しーっ。いま貴重な寝顔を観測中。」

@sorei right
ソレイ「……寒そうだ。」

@sorei fade-out
肩に、外套がかかった。二枚。三枚。

@raigo right angry
ライゴ「椅子から落ちたらどうする。
　床に枕を敷け。城じゅうのをだ。」

エイト(sulky)「団長、ささやき声が号令なんだよ。」

@eito hide
@sound door
だれかが、つま先で入ってきた。

@yorin left laugh
ヨリン(teasing)「ねえ、賭けない？
　寝言で、だれの名前を呼ぶか。」

つづきは、「四人と過ごす夜」で。
