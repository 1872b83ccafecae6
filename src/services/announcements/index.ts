export { markNewFeaturesSeen, skipNewFeaturesAnnouncement, useShouldShowNewFeatures } from './new-features'
export { useWhatsNew, useWhatsNewFeed, WHATS_NEW_URL, whatsNewQueries } from './whats-new'
