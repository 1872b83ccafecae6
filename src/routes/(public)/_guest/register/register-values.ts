import type { z } from 'zod'
import type { registerFormSchema } from '@/services/users'

export type RegisterValues = z.infer<ReturnType<typeof registerFormSchema>>
