import { TeamBaaBanner } from '@/components/agreements/team-baa-banner'
import { HomeComposer } from './-home/home-composer'
import { HomeGreeting } from './-home/home-greeting'
import { SectionDivider } from './-home/section-divider'
import { SessionsWidget } from './-home/sessions-widget'
import { TeamHomeSection } from './-home/team-home-section'
import { useHomeChat } from './-home/use-home-chat'

/** Where the clinician's day begins. */
export function HomePage() {
  const chat = useHomeChat()
  return (
    <div className="mx-auto grid w-full max-w-5xl grid-cols-1 gap-6 px-4 py-6 sm:px-8 md:gap-8 md:py-10">
      <div className="empty:hidden">
        <TeamBaaBanner />
      </div>
      <div data-slot="home-hero" className="grid grid-cols-1 gap-5">
        <HomeGreeting />
        <HomeComposer chat={chat} />
      </div>
      <SectionDivider />
      <SessionsWidget />
      <TeamHomeSection />
    </div>
  )
}
