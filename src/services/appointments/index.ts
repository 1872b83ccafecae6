export * from './records'
export { getAppointmentGuests } from './appointment-guests'
export { useSessionsWidgetData, type CalendarProblem } from './use-sessions-widget-data'
export { usePreSessionReminders } from './reminders/use-pre-session-reminders'
