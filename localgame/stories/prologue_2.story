// 序章　其の二
@chapter prologue

@title "序章" "つぼみの歌"
@background palace_garden_moonlight show
@music tender
@effect 1 petals
@wait 3

つぼみが、歌っている。

@yorin right surprised
ヨリン(surprised surprise)「……この曲。」

ヨリン(sad sorrow)「十のときに、僕がはじめて作った曲だ。
　ひとりにしか、聴かせたことがない。」

%NAME%「ひとり、って……」

@sorei left
@yorin normal
ソレイ「ヨリン。」

ヨリン(smile)「わかってるよ。
　思い出すのは、この人の役目だ。」

ソレイ「ふれれば、花は目をさます。
　なくした夏が、君に戻ってくる。」

ソレイ(sad sorrow)「ただ、急に戻る思い出は痛む。
　……次の満月まで、待つこともできる。」

月が、塔の先にかかった。
　ふたりとも、わたしを急かさない。

ソレイ(normal)「決めるのは、君だ。
　……どちらでも、そばにいる。」
? つぼみに、ふれる -> touch
? 咲くまで、待つ -> patience

= touch
@flash
@effect 2 glimmer
指先に、あかりが灯った。

@sorei hide
@yorin hide
@effect 1 off
@background palace_garden_day
@color sepia
――夏だ。
　七つのわたしが、泣いている。

『なくなよ。
　ぼくが、曲をつくってあげる』

『……じゃあ、ぼくは』
　もうひとりの男の子が、小さな声で言った。

『きみの名前を、ずっとおぼえてる』

@color off
@background palace_garden_moonlight fade-in
@effect 1 petals
花びらが一枚、ひらいていた。
　頬が、濡れていた。

%NAME%「ふたりとも、いた。
　……あの夏、ここに、ふたりとも。」

@yorin right shy
ヨリン(shy sorrow)「……まいったな。
　泣きやませるための曲だったのに。」

@sorei left smile
@popup 1 heart -425 300
@sound heart
ソレイ(smile tenderness)「おかえり。
　……ずっと、そう言いたかった。」

@popup 1 off
残りの花びらは、まだかたくとじている。
　つづきは、自分の足でさがすしかない。

ソレイ(normal)「花が咲ききるまで、ここにいるといい。
　部屋は、もう用意してある。」

@yorin nod
ヨリン(laugh teasing)「十五年前からね。」

差しだされた手は、ひとつではなかった。

わたしは涙をふいて、その手を――
-> end

= patience
%NAME%「待ちます。いっぺんに思い出したら、
　もったいない気がするから。」

@yorin jump
ヨリン(laugh joy)「あはは！　もったいない、か。
　昔とおんなじことを言う。」

@sorei startle
ソレイ(surprised surprise)「ヨリン。」

ヨリン(shy)「……あ。」

%NAME%「昔、って？」

ヨリン(shy)「ええと。
　……月が、きれいだね！」

ソレイ(smile teasing)「彼に秘密を預けたのが、間違いだった。」

はじめて見る笑顔だった。
　なのに、どうしてだろう。なつかしい。

ヨリン(smile tenderness)「じゃあ、待つあいだの曲は僕が弾くよ。
　君だけの、特等席で。」

つぼみの歌に、ヴァイオリンが重なる。
　ソレイが、札のかたむきをそっとなおした。

@popup 1 heart -425 300
@sound heart
ソレイ(shy tenderness)「私も待とう。
　……待つのは、得意なんだ。」

@popup 1 off
ソレイ(normal)「城に、君の部屋がある。
　朝になったら、庭を案内させよう。」

@yorin nod
ヨリン(laugh question)「黙って歩く人と、しゃべって歩く人、
　どっちがいい？」

差しだされた手は、ひとつではなかった。

わたしは少し笑って、その手を――
-> end
