import { Profiler, type ProfilerOnRenderCallback, type ReactNode } from 'react'

const label = document.createElement('output')
label.className =
  'pointer-events-none fixed right-2 bottom-2 z-50 rounded-sm bg-base-background-subtle px-2 py-1 font-mono text-xs text-base-foreground-subtle'

let updates = 0
let slowestMs = 0

const showUpdate: ProfilerOnRenderCallback = (_id, _phase, durationMs) => {
  updates += 1
  slowestMs = Math.max(slowestMs, durationMs)
  label.value = `${updates} updates, last ${durationMs.toFixed(1)} ms, slowest ${slowestMs.toFixed(1)} ms`
}

/** Counts in a corner how often the screens render and how long that takes. Only for developers. */
export function RenderProfile({ children }: { children: ReactNode }) {
  return (
    <Profiler id="screens" onRender={showUpdate}>
      {children}
    </Profiler>
  )
}

document.body.append(label)
