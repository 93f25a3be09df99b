#!/usr/bin/env bash
# Runs a command when it is its turn: however many builds there are, a machine runs one compiler a core.
places=${XDG_CACHE_HOME:-${HOME:?}/.cache}/rosarium-compilers
[ -d "$places" ] || mkdir -p "$places"
cores=$(nproc)

# Only the first in the queue looks for a free place; the others sleep.
exec 8>"$places/queue"
flock 8
while true; do
    for ((i = 0; i < cores; i++)); do
        exec 9>"$places/$i"
        flock -n 9 && exec "$@" 8>&-
    done
    sleep 0.1
done
