# shellcheck shell=bash
# Sourced by the scripts before they change the folder. `--help` shows the comment at the head of the script.

# Shows it because of a wrong argument, and ends the script.
usage() {
  sed '1d; /^#/!Q; s/^# \{0,1\}//' "$0" >&"${1:-2}"
  exit $((${1:-2} == 1 ? 0 : 2))
}
case ${1:-} in --help | -h) usage 1 ;; esac
