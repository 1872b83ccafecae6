import { config } from 'zod'

// The page's policy lets no text become code. Schemas would try it once, and the browser report a breach.
config({ jitless: true })
