import { z } from 'zod'

const claimsSchema = z.object({ email: z.string() })

/** Whose credential it is. Google signs a JSON record as three parts of text; the middle one is the record. */
export function emailOfGoogleCredential(credential: string): string | undefined {
  try {
    const claims = credential.split('.')[1] ?? ''
    const bytes = Uint8Array.from(atob(claims.replaceAll('-', '+').replaceAll('_', '/')), (char) =>
      char.charCodeAt(0),
    )
    return claimsSchema.parse(JSON.parse(new TextDecoder().decode(bytes))).email
  } catch {
    return undefined
  }
}
