import { createHash } from 'node:crypto'

/** The bytes of a file. Made when first needed; `/__local/state` shows their length and hash. */
export class FileContent {
  #make: () => Uint8Array
  #bytes: Uint8Array | undefined

  constructor(make: () => Uint8Array) {
    this.#make = make
  }

  get bytes(): Uint8Array {
    return (this.#bytes ??= this.#make())
  }

  toJSON() {
    return { length: this.bytes.length, sha256: createHash('sha256').update(this.bytes).digest('hex') }
  }
}

/** A single upload: announced with a slot, filled by one PUT, then named by the file that it becomes. */
type StoredUpload = {
  id: string
  name: string
  mime_type: string
  size: number
  page_estimate: number | null
  /** Must come back with the bytes, exactly as given. */
  headers: Record<string, string>
  expires_at: string
  content: FileContent | null
  is_confirmed: boolean
}

declare module '../core/world/world.ts' {
  interface Collections {
    uploads: StoredUpload
  }
}
