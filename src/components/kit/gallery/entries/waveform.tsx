import { useEffect, useRef } from 'react'
import { Waveform } from '../../status/waveform'
import type { GalleryEntry } from '../entries'
import { Row } from '../row'

export const entry: GalleryEntry = {
  name: 'Waveform',
  group: 'Status',
  examples: {
    'Following a level': LiveMeters,
    'Without a level, still, compact, disabled': () => (
      <Row className="gap-6">
        <Waveform isRecording />
        <Waveform isRecording={false} />
        <Waveform isRecording={false} isCompact />
        <Waveform isRecording={false} color="disabled" />
        <span className="flex rounded-full bg-brand-background px-3 py-1">
          <Waveform isRecording color="secondary" />
        </span>
      </Row>
    ),
  },
}

function LiveMeters() {
  const levelRef = useRef(0)
  useEffect(() => {
    const timer = setInterval(() => {
      levelRef.current = 0.5 + 0.5 * Math.sin(Date.now() / 300)
    }, 50)
    return () => clearInterval(timer)
  }, [])
  return (
    <Row className="gap-6">
      <Waveform isRecording levelRef={levelRef} />
      <Waveform isRecording levelRef={levelRef} />
    </Row>
  )
}
