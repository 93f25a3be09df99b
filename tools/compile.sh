#!/usr/bin/env bash
# Stands before every call of the compiler, so that all working copies on a machine share one cache.
tools=${BASH_SOURCE[0]%/*}
root=${tools%/*}

# A precompiled header holds the paths of its working copy, so each makes its own. The cache is told by the .sum beside
# it what the header was made of, which is the same everywhere.
if [[ " $* " == *" -emit-pch "* ]]; then
    "$tools/in-turn.sh" "$@" || exit
    for argument; do
        [ "${previous-}" = -o ] && header=$argument
        [ "${previous-}" = -MF ] && sources=$argument
        previous=$argument
    done
    # Named from here on: ninja misreads a path with an apostrophe, and would compile all anew each time.
    names=$(<"$sources")
    echo "${names//"${root// /\\ }"/$(realpath --relative-to=. "$root")}" >"$sources"
    { echo "${*//"$root"/}"; sed '1s/^[^:]*://; s/\\$//' "$sources" | xargs cat; } | sha256sum >"$header.sum"
    exit
fi

export CCACHE_BASEDIR=$root CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1 CCACHE_PCH_EXTSUM=1
export CCACHE_PREFIX=in-turn.sh PATH=$tools:$PATH  # a path would be cut at its spaces
export CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime

# Where two copies compile the same file at a time, one waits and finds the other's result in the cache.
turns=${XDG_CACHE_HOME:-$HOME/.cache}/rosarium-compilers
mkdir -p "$turns"
for argument; do
    [ "${previous-}" = -o ] && object=$argument
    previous=$argument
done
exec 7>"$turns/$(basename "$PWD")-${object//\//-}"
flock 7
exec ccache "${@#"$PWD/"}"  # the cache makes all paths relative but that of the precompiled header
