export * from './records'
export * from './attendees'
export * from './events'
