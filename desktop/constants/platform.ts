export const PLATFORM = { MAC: 'darwin', WINDOWS: 'win32', LINUX: 'linux' } as const

export const isMac = process.platform === PLATFORM.MAC
export const isWindows = process.platform === PLATFORM.WINDOWS
