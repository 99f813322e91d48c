#!/usr/bin/env bash
# Runs the compiler through ccache, so that worktrees share what they build.
export CCACHE_BASEDIR=${0%/cmake/*} CCACHE_NOHASHDIR=1 CCACHE_SLOPPINESS=pch_defines,time_macros CCACHE_PCH_EXTSUM=1
export CCACHE_DEPEND=1 CCACHE_INODECACHE=1

arguments=()
while (($#)); do
  # Beside the precompiled header CMake names its source, by a path that ccache would hash as it stands.
  if [[ $1 == -Xclang && $2 == -include && $4 == *cmake_pch* && " ${arguments[*]} " == *" -include-pch "* ]]; then
    export CCACHE_IGNOREHEADERS=${4#"$PWD"/}  # it names the headers by such paths, too
    shift 4
    continue
  fi
  [[ $1 == -o ]] && output=$2
  [[ $1 == -MF ]] && dependencies=$2
  arguments+=("$1")
  shift
done

case $output in
  *.gch | *.pch)
    # It holds the paths of its worktree, so each makes its own. What is built with it goes by a checksum of the headers
    # in it, which is the same everywhere.
    "${arguments[@]}" || exit
    # A path's own spaces have a backslash there.
    sed 's/\\ /\a/g' "$dependencies" | tr -d '\\' | tr -s ' \n' '\n' | grep -v -e cmake_pch -e ':$' -e '^$' |
      tr '\a' ' ' | xargs -d '\n' md5sum | cut -c1-32 | md5sum >"$output.sum" ;;
  *) exec ccache "${arguments[@]}" ;;
esac
