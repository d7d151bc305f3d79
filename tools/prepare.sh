# Sourced by ./play and ./test: goes to the project's folder and installs what the build needs and the machine lacks.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

packages=(
    clang-19 lld-19 libclang-rt-19-dev ninja-build cmake ccache pkg-config
    libsdl2-dev libsdl2-image-dev libsdl2-ttf-dev libsdl2-mixer-dev librecast-dev libsqlite3-dev nlohmann-json3-dev
    libgtest-dev libgmock-dev libbenchmark-dev fonts-dosis fonts-quicksand
)

stop() {
    echo "$0: $*" >&2
    exit 1
}

install_missing() {
    command -v dpkg-query >/dev/null || stop "this needs Debian 12 or a system with its packages: ${packages[*]}"
    local missing=() package
    for package in "${packages[@]}"; do
        [ "$(dpkg-query -W -f '${db:Status-Status}' "$package" 2>/dev/null)" = installed ] || missing+=("$package")
    done
    [ ${#missing[@]} -gt 0 ] || return 0

    local root=()
    if [ "$(id -u)" != 0 ]; then
        command -v sudo >/dev/null || stop "run this once as root: apt-get install ${missing[*]}"
        root=(sudo)
    fi
    echo "Installing ${#missing[@]} packages: ${missing[*]}"
    local log
    log=$(mktemp)
    if ! { "${root[@]}" apt-get update &&
           "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends "${missing[@]}"
         } >"$log" 2>&1; then
        tail -n 20 "$log" >&2
        stop "the packages could not be installed (the whole log: $log)"
    fi
    rm -f "$log"
}

# build PRESET: says one line, and shows the compiler's output only when something is wrong.
build() {
    local folder=build/$1 log
    mkdir -p "$folder"
    log=$folder/build.log
    echo "Building ($1) in $folder"
    { cmake --preset "$1" && cmake --build "$folder"; } >"$log" 2>&1 || {
        grep -E -A 12 'error|Error|FAILED' "$log" | head -n 60 >&2
        stop "the build failed (the whole log: $log)"
    }
}

install_missing
