// All test files run on one origin, and each page runs several: what one has stored, the next would find.
localStorage.clear()
sessionStorage.clear()
