// ソレイ　ひと月に二度目の満月
@chapter blue_moon

@title "特別編" "蒼き月の誓い"
@background palace_garden_moonlight show
@music tender
@wait 3

ひと月に、満月が二度のぼることがある。
　庭では二度目を、蒼い月と呼ぶ。

@sorei center
ソレイ「蒼い月に立てた誓いは、
　次の蒼い月まで、とけないそうだ。」

%NAME%「次は、いつですか。」

ソレイ(shy)「二年と、半分ほど先になる。」

彼は青い薔薇を一輪、切りかけて、
　やめた。苗を、鉢ごと抱えてくる。

ソレイ(normal)「誓おう。
　これが咲くたび、君をここへ呼ぶ。」

%NAME%「年に何度、咲くんですか。」

ソレイ(smile teasing)「四季咲きだ。
　いちばん忙しい苗を選んだ。」

%NAME%「では、わたしも誓います。
　呼ばれなくても、来ます。」

@sorei shy
彼は長いこと、黙っていた。
　頬だけが、薔薇より赤い。

ソレイ(smile tenderness)「困ったな。
　とける日が、もう惜しい。」
-> end
