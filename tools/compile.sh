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
    { echo "${*//$root/}"; sed '1s/^[^:]*://; s/\\$//' "$sources" | xargs cat; } | sha256sum >"$header.sum"
    exit
fi

export CCACHE_BASEDIR=$root CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1 CCACHE_PCH_EXTSUM=1 CCACHE_PREFIX=$tools/in-turn.sh
export CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
exec ccache "${@#"$PWD/"}"  # the cache makes all paths relative but that of the precompiled header
