/** Switches of the services, changed with `set` on `settings`. */
export type Settings = {
  maintenance: boolean
  maintenance_message: string | null
  minimum_version: string
  latest_version: string
  latest_news: string | null
  attachment_limits: {
    max_files_per_message: number | null
    max_file_megabytes: number | null
    max_pages_per_file: number | null
  }
  sign_up_needs_confirmation: boolean
  /** Made-up consultations are played, although spoken words could be read. */
  plays_consultations: boolean
  /** Between two frames of an event stream. */
  pace_ms: number
  /** How long background work takes, by the name of the job. */
  timings: Record<string, number>
}

export function defaultSettings(): Settings {
  return {
    maintenance: false,
    maintenance_message: null,
    minimum_version: '1.0.0',
    latest_version: '2.3.1',
    latest_news: null,
    attachment_limits: { max_files_per_message: 10, max_file_megabytes: 50, max_pages_per_file: 500 },
    sign_up_needs_confirmation: false,
    plays_consultations: false,
    pace_ms: 25,
    timings: {
      transcription: 8_000,
      enhancement: 6_000,
      'file-reading': 200,
      'patient-suggestion': 4_000,
      'spoken-word': 320,
      'speech-answer': 300,
      'speech-connection': 10_800_000,
    },
  }
}
