#!/usr/bin/env bash
# Installs what is missing and builds: build.sh PRESET [target...]
set -euo pipefail
cd "$(dirname "$0")/.."
devkit/install.sh
fail() { echo "$1 'rm -r build/$preset' makes the next run start afresh." >&2; exit 1; }
preset=$1
shift
if [ ! -f "build/$preset/build.ninja" ]; then
    log=$(cmake --preset "$preset" 2>&1) || { echo "$log" >&2; fail "The build could not be set up: the first error above says why."; }
fi
cmake --build --preset "$preset" --target "${@:-all}" || fail "The build failed: the first error above says where."
