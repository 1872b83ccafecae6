import { useDomainMutation } from '@/config/queries/domain-hooks'
import { queryClient } from '@/config/queries/query-client'
import { openAudioFileUpload, visitKeys } from '@/services/visits'
import { startBackgroundFileUpload } from './file-uploads'

interface AudioFileUpload {
  visitId: number
  file: File
  durationSeconds: number
  extension: string
}

async function startAudioFileUpload({ visitId, file, durationSeconds, extension }: AudioFileUpload) {
  const { uploadUrl } = await openAudioFileUpload(visitId, {
    durationSeconds,
    extension,
    sizeBytes: file.size,
  })
  await queryClient.refetchQueries({ queryKey: visitKeys.detail(visitId) })
  void startBackgroundFileUpload(visitId, { file, uploadUrl })
}

/** Settles once the upload has begun; the file follows in the background. */
export const useStartAudioFileUpload = () => useDomainMutation(startAudioFileUpload)
