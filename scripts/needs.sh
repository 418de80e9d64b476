# Functions for play, test, bench and .ci/run. `need` installs packages that are missing on Debian; other systems have them.

# For the window. The certificates are for the build, which downloads packages.
window="ca-certificates libgl1 libgl1-mesa-dri libegl1 libx11-6 libxext6 libxcursor1 libxi6 libxrandr2 libxfixes3 libxss1 libxkbcommon0 libwayland-cursor0 libwayland-egl1 libasound2 fonts-noto-cjk"
hidden_screen="xvfb xauth"

need() {
    [ -x "$(command -v dpkg-query)" ] || return 0
    local missing="" root="" tries=0 said there
    there=" $(dpkg-query -W -f '${Status}=${Package}\n' "$@" "${@/%/t64}" 2>/dev/null | sed -n 's/^install ok installed=//p' | tr '\n' ' ')"
    for package in "$@"; do
        [[ $there == *" $package "* || $there == *" ${package}t64 "* ]] || missing="$missing $package"
    done
    [ -n "$missing" ] || return 0
    [ "$(id -u)" = 0 ] || root="sudo "
    echo "installing:$missing" >&2
    # Automatic updates lock apt after the system has started. DPkg::Lock::Timeout would not wait for the lock on the downloads.
    until said=$(${root}sh -c "export LC_ALL=C DEBIAN_FRONTEND=noninteractive; apt-get update -q; apt-get install -q -y --no-install-recommends$missing" 2>&1); do
        if [[ $said == *"Could not get lock"* ]] && [ "$tries" -lt 60 ]; then
            [ "$tries" != 0 ] || echo "Another program is installing packages. Waiting until it has finished ..." >&2
            tries=$((tries + 1))
            sleep 10
            continue
        fi
        printf '%s\n' "$said" | tail -n 5 >&2
        echo "These packages are missing and could not be installed. An administrator can install them with:" >&2
        echo "  apt-get install$missing" >&2
        return 1
    done
}

# Runs a program, on a virtual screen if there is no real one.
on_screen() {
    if [ "$(uname)" = Linux ] && [ -z "${DISPLAY:-}${WAYLAND_DISPLAY:-}" ]; then
        need $hidden_screen
        # Begins at a random display, because xvfb-run gives up after ten that other processes have just taken.
        xvfb-run -n $((100 + RANDOM % 10000)) -a -s "-screen 0 2560x1440x24 -noreset" "$@"
    else
        "$@"
    fi
}

if ! command -v dotnet >/dev/null; then
    echo "The .NET 10 SDK is missing. Install it from https://dotnet.microsoft.com/download" >&2
    exit 1
fi
# Without the last setting the SDK would need the ICU library, which is missing on a minimal system.
export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_SYSTEM_GLOBALIZATION_INVARIANT=1

# Runs a build and prints its errors if it fails. Warnings would hide them: without a network each project has one.
quietly() {
    local output problems
    output=$("$@" 2>&1) && return
    # Removes the project names, so that an error of all projects is printed once.
    problems=$(grep -E '(^|: )error ' <<<"$output" | sed -E 's/ \[[^]]*\]$//; s/^.* : (error NU)/\1/' | sort -u)
    # NU1301 also reports rejected requests and certificates. These need their own text.
    if [[ $problems == *"error NU1301"* && ! $problems =~ SSL|"status code" ]]; then
        problems="The first start needs the internet to download packages."
    fi
    printf '%s\n' "${problems:-$output}" >&2
    return 1
}

build() { quietly dotnet build "$@" -c Release -v q --nologo; }

# make_program PROJECT [OTHER...]: builds a program in build/programs, compiled for this machine, which saves a third of its start time. Then builds
# the other projects, which it loads while it runs. Does nothing if no source has changed, because even an empty build takes seconds.
# If two of these run at the same time, the second waits for the first (where the system has flock).
make_program() (
    name=$(basename "$1") stamp=build/programs/$(basename "$1").made # its date is that of the last build
    { mkdir -p build/programs && exec 8>build/programs/lock; } 2>/dev/null || {
        echo "The game cannot be built, because $PWD is not writable. Copy the project to another folder." >&2
        return 1
    }
    [ ! -x "$(command -v flock)" ] || flock 8
    [ ! -f "$stamp" ] || [ -n "$(find src "${1%%/*}" content/shaders Directory.* global.json \( -name bin -o -name obj \) -prune -o -newer "$stamp" -print -quit)" ] || return 0
    [ -f "$stamp" ] || echo "The first start builds the game, which takes a minute or two." >&2
    echo "building the program ..." >&2
    # The build creates these folders. Created afterwards, they would change the date of their parents, which would look like a change of the sources.
    for project in src/*/ tests/*/; do mkdir -p "$project"{bin,obj}; done
    touch "$stamp.new"
    quietly dotnet publish "$1" -c Release -v q --nologo -p:PublishReadyToRun=true -o "build/programs/$name" 8>&- || return 1
    [ $# = 1 ] || echo "building its scripts ..." >&2
    for project in "${@:2}"; do
        build "$project" 8>&- || return 1
    done
    mv "$stamp.new" "$stamp"
)
