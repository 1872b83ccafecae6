export * from './home-appointment'
export * from './home-appointments'
export * from './next-session-label'
