import { createContext, use } from 'react'
import { SOURCE, type Source } from '@desktop/analytics-source'

const AnalyticsSourceContext = createContext<Source>(SOURCE.APP)

/** Names the surface from which every action below it comes. */
export const AnalyticsSourceProvider = AnalyticsSourceContext.Provider

export const useAnalyticsSource = () => use(AnalyticsSourceContext)
