# Sourced by play, test and bench: installs what a bare Debian lacks. Other systems bring it along.

window="libgl1 libgl1-mesa-dri libegl1 libx11-6 libxext6 libxcursor1 libxi6 libxrandr2 libxfixes3 libxss1 libxkbcommon0 libasound2 fonts-noto-cjk"
hidden_screen="xvfb xauth"

need() {
    [ -x "$(command -v dpkg-query)" ] || return 0
    local missing=""
    for package in "$@"; do
        dpkg-query -W -f '${Status}\n' "$package" "${package}t64" 2>/dev/null | grep -q '^install ok installed' || missing="$missing $package"
    done
    [ -n "$missing" ] || return 0
    echo "installing:$missing" >&2
    local root=""
    [ "$(id -u)" = 0 ] || root=sudo
    if ! { $root apt-get update -q && $root env DEBIAN_FRONTEND=noninteractive apt-get install -q -y --no-install-recommends $missing; } >/tmp/dawnmere-install.log 2>&1; then
        tail -5 /tmp/dawnmere-install.log >&2
        echo "could not install:$missing (the whole log: /tmp/dawnmere-install.log)" >&2
        return 1
    fi
}

# Runs a program on a hidden screen where there is no real one.
on_screen() {
    if [ "$(uname)" = Linux ] && [ -z "${DISPLAY:-}${WAYLAND_DISPLAY:-}" ]; then
        need $hidden_screen
        xvfb-run -a -s "-screen 0 2560x1440x24 -noreset" "$@"
    else
        "$@"
    fi
}

if ! command -v dotnet >/dev/null; then
    echo "the .NET 10 SDK is needed: https://dotnet.microsoft.com/download" >&2
    exit 1
fi
export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1

# Says nothing unless it fails.
build() {
    local said
    said=$(dotnet build "$@" -c Release -v q --nologo 2>&1) || { printf '%s\n' "$said" | grep -E 'error|warning' | sort -u; return 1; }
}

# The same for one project, and nothing at all while its sources stay as they are: the build takes longer to find that out.
build_changed() {
    local stamp=build/$(basename "$1").built
    [ ! -f "$stamp" ] || [ -n "$(find src tests Directory.* global.json \( -name bin -o -name obj \) -prune -o -newer "$stamp" -print -quit)" ] || return 0
    build "$1" || return 1
    mkdir -p build && touch "$stamp"
}
