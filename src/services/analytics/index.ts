export { AnalyticsSourceProvider, useAnalyticsSource } from './analytics-source'
export { identifySignedInUser, useIdentifyUser } from './identify-user'
export { reportDesktopLaunch } from './report-desktop-launch'
export { usePageViewTracking, useSessionRecordingRouteGate } from './route-tracking'
