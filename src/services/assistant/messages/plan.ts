/*
 * Describes the assistant's to-do list; a single entry with an unknown status makes the whole plan
 * fail to parse.
 */
import { z } from 'zod'

export const PLAN_TODO_STATUS = {
  completed: 'completed',
  inProgress: 'in_progress',
  pending: 'pending',
} as const

export const planTodoSchema = z.object({ content: z.string(), status: z.enum(PLAN_TODO_STATUS) })
export type PlanTodo = z.infer<typeof planTodoSchema>

export const planSchema = z.object({ todos: z.array(planTodoSchema) })
export type Plan = z.infer<typeof planSchema>
