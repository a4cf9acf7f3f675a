# What ./play and ./check share. Sourced, with the project's folder in $root.

fail() {
    echo "gravewild: $*" >&2
    exit 1
}

# install_packages play|check
install_packages() {
    local needed missing=() package sudo=()
    needed=$(awk -v purpose="$1" '!/^#/ && NF && (NF == 1 || $2 == purpose) { print $1 }' "$root/packages.txt")
    if ! grep -qs '^VERSION_CODENAME=bookworm' /etc/os-release; then
        [ -d "$root/build" ] ||
            echo "This is not Debian 12, so nothing is installed for you. The equivalents of these are needed:" $needed >&2
        return
    fi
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

# configure PRESET [CMAKE OPTION...]
configure() {
    local preset=$1
    shift
    cmake -S "$root" --preset "$preset" "$@" >/dev/null || fail "the build could not be configured"
}
