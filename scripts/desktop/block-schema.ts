// Prints the JSON Schema of the visuals that an answer may hold, for the backend that writes them.
import { z } from 'zod'
import { blockSchema } from '@/services/assistant/blocks/catalog'

console.log(JSON.stringify(z.toJSONSchema(blockSchema), null, 2))
