import { StrictMode } from 'react'
import { createRoot } from 'react-dom/client'
import '../foundations/theme.css'
import { Gallery } from './gallery'

const theme = new URLSearchParams(window.location.search).get('theme')
document.documentElement.classList.toggle('dark', theme === 'dark')

const root = document.getElementById('root')
if (root) {
  createRoot(root).render(
    <StrictMode>
      <Gallery />
    </StrictMode>,
  )
}
