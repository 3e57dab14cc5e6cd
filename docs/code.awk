# The files that a page shows: awk -v folder=TO -f code.awk page.md
/^```[a-z]+ ./ { file = folder "/" $2; next }
/^```/ { file = "" }
file { print > file }
