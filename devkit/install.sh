#!/usr/bin/env bash
# Installs what building and running needs, where something is missing. Debian and Ubuntu.
set -euo pipefail
packages=(
    g++ cmake ninja-build ccache lld pkg-config
    libsdl2-dev libsdl2-image-dev libsdl2-mixer-dev libgles-dev libegl-dev libgl1-mesa-dri
    libfreetype-dev libharfbuzz-dev libunibreak-dev fonts-noto-cjk
    libpugixml-dev nlohmann-json3-dev libfmt-dev zlib1g-dev
    libcurl4-openssl-dev libssl-dev libasio-dev
    libastcenc-dev librsvg2-dev
    libgtest-dev libbenchmark-dev
)
command -v dpkg-query >/dev/null || {
    echo "This is no Debian or Ubuntu, so nothing is installed. It needs the equals of: ${packages[*]}"
    exit 0
}
installed=$(dpkg-query -W -f='${Package} ${db:Status-Status}\n' "${packages[@]}" 2>/dev/null || true)
missing=()
for package in "${packages[@]}"; do
    [[ $'\n'"$installed"$'\n' == *$'\n'"$package installed"$'\n'* ]] || missing+=("$package")
done
[ ${#missing[@]} -eq 0 ] && exit 0

as_root=()
if [ "$(id -u)" -ne 0 ]; then
    command -v sudo >/dev/null || { echo "Run this as root, or install sudo: it needs ${missing[*]}" >&2; exit 1; }
    as_root=(sudo)
fi
echo "Installing ${missing[*]}"
"${as_root[@]}" apt-get update -qq || true # what is known may do
"${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null || {
    echo "The packages could not be installed: see the lines above, then try 'apt-get install ${missing[*]}'" >&2
    exit 1
}
