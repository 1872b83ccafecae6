import type { Module } from '../core/server/module.ts'

export const chats: Module = () => {}
