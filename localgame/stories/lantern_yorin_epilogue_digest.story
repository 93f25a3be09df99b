// 星灯りの夜会　アンコールは朝に
@chapter lantern_yorin_epilogue_digest

@title "エピローグ" "アンコールは朝に"
@background palace_garden_day show
@music calm
@wait 3

@yorin center
夜会の翌朝。窓の下で、
　小さな調弦の音がした。

ヨリン(smile greeting)「おはよう。アンコールの出前です。
　……頼まれてないけど。」

つづきは、エピローグで。
