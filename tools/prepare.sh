# What ./play and ./check share. Sourced, with the project's folder in $root.

fail() {
    echo "gravewild: $*" >&2
    exit 1
}

# The release of Debian, or of a system that names its releases too.
release=$(. /etc/os-release 2>/dev/null; echo "${VERSION_CODENAME-}")

# packages_for play|check RELEASE
packages_for() {
    awk -v holds=" $1 $2 " '
        /^#/ || !NF { next }
        { for (mark = 2; mark <= NF; ++mark) if (!index(holds, " " $mark " ")) next; print $1 }' "$root/packages.txt"
}

# install_packages play|check
install_packages() {
    local needed missing=() package sudo=()
    if [[ $release != bookworm && $release != trixie ]]; then
        [ -d "$root/build" ] || echo "This is neither Debian 12 nor 13, so nothing is installed for you." \
            "The equivalents of these are needed:" $(packages_for "$1" trixie) >&2
        return
    fi
    needed=$(packages_for "$1" "$release")
    for package in $needed; do
        [[ $(dpkg-query -W -f '${db:Status-Status}' "$package" 2>/dev/null) == installed* ]] || missing+=("$package")
    done
    [ ${#missing[@]} -gt 0 ] || return 0

    echo "Installing: ${missing[*]}"
    if [ "$(id -u)" -ne 0 ]; then
        command -v sudo >/dev/null || fail "there is no sudo here; install those packages as root and try again"
        sudo=(sudo)
    fi
    "${sudo[@]}" apt-get update -qq || echo "The package lists could not be refreshed; trying with the old ones." >&2
    "${sudo[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" \
        >/dev/null || fail "the packages could not be installed"
}

# toolchain PRESET: the system and the compiler that it is built with.
toolchain() {
    local compiler
    compiler=$(sed -n 's/^CMAKE_CXX_COMPILER:[A-Z]*=//p' "$root/build/$1/CMakeCache.txt" 2>/dev/null) || true
    echo "${release:-unnamed}" "$("${compiler:-missing}" -dumpversion 2>/dev/null)"
}

# An upgrade takes away what a build has found, and may bring a compiler whose new warnings ./check would stop at.
is_configured() {
    [ "$(cat "$root/build/$1/toolchain" 2>/dev/null)" = "$(toolchain "$1")" ]
}

# configure PRESET [CMAKE OPTION...]
configure() {
    local preset=$1 fresh=()
    shift
    is_configured "$preset" || fresh=(--fresh)
    cmake -S "$root" --preset "$preset" "${fresh[@]}" "$@" >/dev/null || fail "the build could not be configured"
    toolchain "$preset" >"$root/build/$preset/toolchain"
}
