/** The release channel that this build belongs to. */
export const getAppChannel = () => process.env['APP_CHANNEL'] ?? 'develop'
