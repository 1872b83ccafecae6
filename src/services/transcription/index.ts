export * from './records'
export { transcriptionEngine } from './engine'
export { TARGET_SAMPLE_RATE } from './pcm'
