#!/usr/bin/env bash
# Films the opening movie anew out of the game's own drawings and music: content/movie/make.sh, after a build.
# Needs ffmpeg and rsvg-convert.
set -euo pipefail
cd "$(dirname "$0")/.."
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT

width=720 height=1280 rate=30 seconds=5 fade=1
font=fonts/ShipporiMincho-Bold.ttf

# scene NUMBER BACKGROUND CHARACTER DIRECTION WORDS: the camera drifts, the character glides in, the words appear.
scene() {
    local number=$1 background=$2 character=$3 direction=$4 words=$5
    local drift="(in_w-out_w)/2+$direction*(in_w-out_w)/2*(t/$seconds-0.5)*1.6"
    local inputs=(-loop 1 -t $seconds -r $rate -i "../build/content/backgrounds/$background.jpg")
    # Enlarged before it is cut, so that the slow drift doesn't tremble from pixel to pixel.
    local graph="[0]scale=-2:2880,crop=1440:2560:'$drift':'(in_h-out_h)/2',scale=$width:$height[back]"
    if [ "$character" != - ]; then
        rsvg-convert -h 1460 "characters/$character.svg" -o "$work/$character.png"
        inputs+=(-loop 1 -t $seconds -r $rate -i "$work/$character.png")
        graph+=";[1]format=rgba,fade=in:st=0.5:d=0.8:alpha=1[who]"
        graph+=";[back][who]overlay=x='(W-w)/2-$direction*(90*exp(-1.5*t)+20-8*t)':y='H-h+330'[back]"
    fi
    echo -n "$words" >"$work/words$number"
    graph+=";[back]drawtext=fontfile=$font:textfile=$work/words$number:fontsize=40:fontcolor=0xFFF9EC"
    graph+=":borderw=3:bordercolor=0x2A1838A0:x=(w-text_w)/2:y=h*0.83:alpha='clip((t-1.3)/0.7,0,1)'"
    graph+=",format=yuv420p[out]"
    ffmpeg -v error -y "${inputs[@]}" -filter_complex "$graph" -map '[out]' -t $seconds -r $rate \
        -c:v libx264 -preset veryfast -crf 12 "$work/$number.mp4"
}

scene 0 palace_garden_moonlight - 1 '月の昇る夜、庭の門がひらく。' &
scene 1 library_lamplight sorei -1 'その微笑みの、わけを知りたい。' &
scene 2 music_room yorin 1 'この調べは、君だけのために。' &
wait
scene 3 castle_gate_dusk raigo -1 'この剣は、君を守るためにある。' &
scene 4 market_street eito 1 'つぎの頁を、いっしょにめくろう。' &
wait

# The title: the logo rises over the lake.
rsvg-convert -w 660 ui/single/logo.svg -o "$work/logo.png"
ffmpeg -v error -y -loop 1 -t 6 -r $rate -i ../build/content/backgrounds/title.jpg -loop 1 -t 6 -r $rate -i "$work/logo.png" \
    -filter_complex "[0]scale=$width:$height[back];[1]format=rgba,fade=in:st=1:d=1.2:alpha=1[logo];
        [back][logo]overlay=x=(W-w)/2:y='110+30*exp(-1.5*t)',format=yuv420p[out]" \
    -map '[out]' -t 6 -r $rate -c:v libx264 -preset veryfast -crf 12 "$work/5.mp4"

inputs=() graph="" last="[0]" begin=0
for number in 0 1 2 3 4 5; do
    inputs+=(-i "$work/$number.mp4")
    [ $number = 0 ] && continue
    begin=$((begin + seconds - fade))
    graph+="$last[$number]xfade=transition=fade:duration=$fade:offset=$begin[v$number];"
    last="[v$number]"
done
end=$((begin + 6))
ffmpeg -v error -y "${inputs[@]}" -i sound/bgm_title.ogg -filter_complex \
    "$graph${last}fade=in:st=0:d=1,fade=out:st=$((end - 1)):d=1[v];[6]afade=out:st=$((end - 3)):d=3[a]" \
    -map '[v]' -map '[a]' -t $end -c:v libx264 -preset slow -crf 25 -c:a libvorbis -q:a 4 movie/opening.mkv
ls -la movie/opening.mkv
