#!/bin/sh
# Runs the compiler through ccache. A precompiled header gets a checksum of the headers in it, since its own bytes
# differ between worktrees that could share everything built with it.
previous=
for argument; do
  case $previous in
    -o) output=$argument ;;
    -MF) dependencies=$argument ;;
  esac
  previous=$argument
done
CCACHE_PCH_EXTSUM=1 ccache "$@" || exit
case $output in
  *.gch | *.pch)
    # The project's own headers are named from the build folder.
    tr -d '\\' <"$dependencies" | tr -s ' \n' '\n' | grep -v -e cmake_pch -e ':$' -e '^$' | xargs md5sum |
      cut -c1-32 | md5sum >"$output.sum" ;;
esac
