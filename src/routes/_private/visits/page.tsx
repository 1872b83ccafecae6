import { useState } from 'react'
import { cn } from 'tailwind-variants'
import { MobileStickyAction, mobileStickyActionOffset } from '@/components/kit/actions/mobile-sticky-action'
import { PageHeader } from '@/components/kit/data/page-header'
import { StartNewSessionMenu } from '@/components/start-session/start-new-session-menu'
import { t } from '@/i18n'
import { useClinicPatientAccess, useClinicTeam } from '@/services/teams'
import { useScheduleNow } from './-components/use-schedule-now'
import { useVisitsListData } from './-components/use-visits-list-data'
import { SESSIONS_TAB, VisitsListBody, type VisitsTab } from './-components/visits-list-body'

/** Every session that the clinician can see, and those that can still be taken out of the trash. */
export function VisitsPage() {
  const [view, setView] = useState<VisitsTab>(SESSIONS_TAB)
  const list = useVisitsListData()
  const scheduleNow = useScheduleNow()
  // The first-use screen offers the same menu.
  const isActionHidden = view === SESSIONS_TAB && list.isEmptyWithCreateAction
  return (
    <>
      <PageHeader
        layout="bordered"
        title={t('visits.page.title')}
        subtitle={<Subtitle />}
        action={
          <MobileStickyAction hiddenOnMobile={isActionHidden}>
            <StartNewSessionMenu onSchedule={scheduleNow} />
          </MobileStickyAction>
        }
      />
      <div className={cn('flex grow flex-col p-4 md:px-8', !isActionHidden && mobileStickyActionOffset)}>
        <VisitsListBody view={view} onViewChange={setView} list={list} />
      </div>
    </>
  )
}

function Subtitle() {
  const { data: team } = useClinicTeam()
  const { data: access } = useClinicPatientAccess()
  return team?.name && access?.seesEveryPatient
    ? t('visits.page.teamSubtitle', { teamName: team.name })
    : t('visits.page.subtitle')
}
