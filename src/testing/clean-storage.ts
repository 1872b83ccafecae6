// All test files run on one origin, and each page runs several: what one has stored, the next would find.
localStorage.clear()
sessionStorage.clear()

// Each file has a frame of its own. The first key of a test should find it, not the page around it.
window.focus()
