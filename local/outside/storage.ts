import type { Module } from '../core/module.ts'

export const storage: Module = () => {}
