@chapter sorei_normal

@title "おまけの物語" "四枚目の外套"
@background ballroom show
@music tender
@wait 3

着がえて広間へおりると、
　伯爵は、もう席を立って待っていた。

@sorei center smile

ソレイ(smile greeting)「若葉の色だ。
　庭の春を、ひとつ連れてきたな。」

%NAME%「おばあちゃんも、好きでしたか？」

ソレイ(normal)「ああ。だが、肩が寒そうだ。」

椅子の背には、四枚目の外套が
　きちんとたたんで、かけてあった。
