export * from './records'
export { getAppointmentGuests } from './appointment-guests'
export { useSessionsWidgetData, type CalendarProblem } from './use-sessions-widget-data'
