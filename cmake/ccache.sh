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
ccache "$@" || exit
case $output in
  *.gch)
    tr -d '\\' <"$dependencies" | tr -s ' ' '\n' | grep '^/' | grep -v 'cmake_pch' | xargs md5sum | cut -c1-32 |
      md5sum >"$output.sum" ;;
esac
