import { fileExtension } from '@/utils/files/file-extension'
import { probeMediaDuration } from './probe-media-duration'

export const AUDIO_FILE_EXTENSIONS = ['mp3', 'm4a', 'wav', 'aac', 'ogg', 'opus', 'flac', 'webm']
const AUDIO_FILE_MAX_BYTES = 1024 ** 3

export type AudioFileProblem = 'format' | 'tooLarge' | 'unreadable' | 'video' | 'tooLong'

export type AudioFileCheck =
  | { isValid: true; durationSeconds: number; extension: string }
  | { isValid: false; problem: AudioFileProblem }

/** Whether a file can become a session, and how long it is. */
export async function checkAudioFile(
  file: File,
  maxSeconds: number,
  probe: typeof probeMediaDuration = probeMediaDuration,
): Promise<AudioFileCheck> {
  const refuse = (problem: AudioFileProblem): AudioFileCheck => ({ isValid: false, problem })
  const extension = fileExtension(file.name) ?? ''
  if (!AUDIO_FILE_EXTENSIONS.includes(extension)) return refuse('format')
  if (file.size > AUDIO_FILE_MAX_BYTES) return refuse('tooLarge')
  const media = await probe(file)
  if (!media) return refuse('unreadable')
  if (media.hasVideo) return refuse('video')
  const durationSeconds = Math.max(1, Math.ceil(media.durationSeconds))
  return durationSeconds > maxSeconds ? refuse('tooLong') : { isValid: true, durationSeconds, extension }
}
