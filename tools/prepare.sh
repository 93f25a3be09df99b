# Shared by ./run, ./test, ./bench and tools/content.sh: brings the machine and the build up to date, quietly.
# shellcheck shell=bash
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

fail() {
    echo "$0: $*" >&2
    exit 1
}

# Installs what packages.txt names and this machine lacks, in one call.
installPackages() {
    local -x LC_ALL=C
    local missing asRoot=() log
    mapfile -t missing < <(comm -23 <(grep -v '^#' packages.txt | sort -u) \
        <(dpkg-query -W -f='${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | sort -u))
    [ ${#missing[@]} != 0 ] || return 0
    if [ "$(id -u)" != 0 ]; then
        command -v sudo >/dev/null || fail "these packages are missing and neither root nor sudo is at hand: ${missing[*]}"
        asRoot=(sudo)
    fi
    echo "Installing ${missing[*]}" >&2
    log=$(mktemp)
    # Another installation may be under way: a new machine often brings itself up to date.
    local install=("${asRoot[@]}" env DEBIAN_FRONTEND=noninteractive
        apt-get install -y -q --no-install-recommends -o DPkg::Lock::Timeout=600 "${missing[@]}")
    # The package lists of a new machine are empty, those of an old one name files that are gone: then fetch them.
    if ! "${install[@]}" </dev/null >"$log" 2>&1; then
        "${asRoot[@]}" apt-get update -q </dev/null >>"$log" 2>&1 || true
        "${install[@]}" </dev/null >>"$log" 2>&1 || { tail -20 "$log" >&2; fail "could not install them"; }
    fi
    rm -f "$log"
}

# Whether a build folder has been configured where it lies. That of a copied tree would go on building the original.
isConfigured() {
    [ "$(sed -n '/^cmake_ninja_workdir = /{s///; s/\$\(.\)/\1/g; p}' "$1/build.ninja" 2>/dev/null)" -ef "$1" ]
}

# build PRESET TARGET...
build() {
    local preset=$1 folder=build/$1
    shift
    mkdir -p "$folder"
    # Two at a time would delete each other's objects. Ninja holds the lock, too, in case only this script is killed.
    exec 6>build/lock
    flock -n 6 || { echo "Waiting for another build in this folder" >&2; flock 6; }
    installPackages
    if ! isConfigured "$folder"; then
        # Left to itself, ninja draws when all else is compiled. It calls this again, waits for it, and shows what fails.
        tools/content.sh >/dev/null 2>&1 6>&- &
        cmake --fresh --preset "$preset" >"$folder/configure.log" 2>&1 || { grep -av '^--' "$folder/configure.log" >&2; exit 1; }
    fi
    if [ -t 2 ]; then
        ninja -C "$folder" "$@" >&2
    else
        ninja -C "$folder" "$@" >"$folder/build.log" 2>&1 || { grep -avE '^(\[|FAILED|.*/compile.sh.? |-- |ninja: E)' "$folder/build.log" >&2; exit 1; }
    fi
    exec 6>&-
}
