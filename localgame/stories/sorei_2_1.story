// ソレイ　第二章　其の一
@chapter sorei_2
@next sorei_2_2
@mission

@title "第二話" "伯爵の冬支度"
@background market_street show
@music home
@sound crowd
@wait 3

夏を、だれにあげたのか。
　たずねる前に、買いものに誘われた。

つぼみは毎晩、一枚ずつひらいている。
　ゆうべは、川遊びの日が戻ってきた。

@sorei center
ソレイ「冬の手袋を買いたい。それから襟巻きと、
　湯たんぽ、というものを。」

%NAME%「わたしなら、もう十分――」

ソレイ(shy)「……私のだ。」

寒さを知らないはずのひとが、
　湯たんぽを、真剣に振っている。

ソレイ(normal question)「鳴らないが、壊れているのか。」

%NAME%「お湯を入れるんです。」

ソレイ(surprised)「よく考えられている。」

手袋の棚の前で、彼は動かなくなった。

ソレイ(normal question)「君なら、どれにする。
　私は、紺しか選んだことがない。」
? 彼に似合う色を選ぶ -> choose
? おそろいをねだる -> pair

= choose
%NAME%「紺ばかりだから、これ。
　ひまわりの色。」

ソレイ(shy joy)「派手だ。
　だが、見るたび君を思い出せる。」
-> book

= pair
%NAME%「わたしも、同じのが
　ほしいな……なんて。」

ソレイ(smile joy)「店主。この棚のものを、
　すべて二組ずつ。」

一組でいいと説得するのに、
　二十分かかった。
-> book

= book
@sorei normal
最後に彼は、分厚い手帳を買った。
　九千の名前を、そらで言えるひとが。

@sorei slide-left
@yorin right from-right
ヨリン(laugh greeting)「やあ、おふたりさん！
　川の日を思い出したんだって？」

ヨリン(smile teasing)「傑作だったよねえ、ソレイ。
　君、蛙を頭にのせたまま気絶してさ。」

@music off
ソレイ「……蛙？」

ヨリン(surprised)「え。……やだな、この話をすると
　いつも怒るじゃないか。」

@music tense
ソレイ(smile)「ああ。……そうだった。」

嘘の下手なひとだ。
　そして、そのひとが、くしゃみをした。

十五年ぶりの、くしゃみだった。
