# Reads the table of may_know, then lines such as game/pets/pet.h:#include "game/runner/runner_pawn.h"
# The longest folder name of the table that begins a path counts.
function folder_of(path) {
  do sub(/\/?[^\/]*$/, "", path)
  while (path != "" && !(path in may))
  return path
}

NR == FNR {
  may[$1] = " " $0 " "
  next
}

{
  split($0, part, /:#include "|"/)
  from = part[1]
  to = part[2]
  sub(/^game\//, "", from)
  sub(/^game\//, "", to)
  user = folder_of(from)
  used = folder_of(to)
  if (used != "" && index(may[user], " " used " ")) next
  if (used == "" && to !~ /\//) next
  print "game/" from ": " (user == "" ? "has no line in CMakeLists.txt, or lies under game/ itself," : "game/" user " may not know") " \"game/" to "\""
  wrong = 1
}

END { exit wrong }
