// What a visit is: schemas and rules that cost nothing to read.

export * from './visit'
export * from './visit-detail'
export * from './visit-notes'
export * from './requests'
export * from './transcript/speakers'
export * from './transcript/transcript'
export * from './recording/interruptions'
export * from './recording/session-length'
export * from './recording/audio-parts'
export * from './recording/transcription-progress'
export * from './appointments/appointments'
export * from './appointments/suggestions'
