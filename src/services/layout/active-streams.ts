import { create } from 'zustand'

type ActiveStreamsStore = {
  activeStreams: number
  begin: () => void
  end: () => void
}

/** Assistant answers that are arriving now; refetches and follow-up questions wait for them. */
export const useActiveStreamsStore = create<ActiveStreamsStore>((set) => ({
  activeStreams: 0,
  begin: () => set(({ activeStreams }) => ({ activeStreams: activeStreams + 1 })),
  end: () => set(({ activeStreams }) => ({ activeStreams: Math.max(0, activeStreams - 1) })),
}))
