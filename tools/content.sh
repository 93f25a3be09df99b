#!/usr/bin/env bash
# Called by every build: brings build/content up to date. Two builds at a time wait for each other.
source "$(dirname "$0")/prepare.sh"
work=build/content-work
mkdir -p $work
exec 9>$work/lock
flock 9
{
    isConfigured $work || cmake --fresh -S content -B $work -G Ninja -DCMAKE_CXX_COMPILER=clang++-19
    ninja -C $work
} >$work/log 2>&1 || { cat $work/log >&2; exit 1; }
