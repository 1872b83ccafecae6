import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { DOWNLOAD_COURSE } from './download-mockup-course'

const DOWNLOAD_MOCKUP_WIDTH = 600

/** Everything in it is drawn for a canvas of 600 × 460 px, which then fills the box. */
function fitCanvas(box: HTMLElement | null) {
  const fit = () => {
    const scale = (box?.clientWidth ?? 0) / DOWNLOAD_MOCKUP_WIDTH
    box?.style.setProperty('--canvas-scale', String(scale))
  }
  const observer = new ResizeObserver(fit)
  if (box) observer.observe(box)
  fit()
  return () => observer.disconnect()
}

/** Shows over and over how the desktop application is installed. */
export const DesktopDownloadMockup = () => (
  <div aria-hidden ref={fitCanvas} className="relative aspect-600/460 w-full overflow-hidden">
    <div className="absolute top-0 left-0 h-[460px] w-[600px] origin-top-left scale-(--canvas-scale) text-[13px] text-base-foreground select-none">
      <BrowserWindow />
      <DownloadCard />
      <FileManagerWindow />
      <Icons.MousePointer
        ref={DOWNLOAD_COURSE.pointer}
        className="absolute top-0 left-0 size-6 translate-[288px_250px] fill-base-foreground stroke-base-background motion-reduce:hidden"
      />
    </div>
  </div>
)

const WINDOW =
  'absolute overflow-hidden rounded-[12px] border border-base-border bg-base-background shadow-lg'

const BrowserWindow = () => (
  <div className={`${WINDOW} top-[18px] left-[54px] h-[340px] w-[512px]`}>
    <div className="flex h-[44px] items-center gap-[14px] border-b border-base-border bg-base-background-muted px-[14px]">
      <WindowDots />
      <span className="h-[22px] grow rounded-full border border-base-border bg-base-background" />
      <Icons.Download className="size-[18px] text-brand-ring" />
    </div>
    <div className="grid gap-[14px] p-[28px]">
      <span className="h-[12px] w-[55%] rounded-full bg-base-border" />
      <span className="h-[12px] w-[78%] rounded-full bg-base-border" />
      <span className="h-[12px] w-[40%] rounded-full bg-base-border" />
    </div>
  </div>
)

const WindowDots = () => (
  <span className="flex gap-[6px]">
    <span className="size-[10px] rounded-full bg-danger-border" />
    <span className="size-[10px] rounded-full bg-warning-border" />
    <span className="size-[10px] rounded-full bg-success-border" />
  </span>
)

const DownloadCard = () => (
  <div
    ref={DOWNLOAD_COURSE.card}
    className={`${WINDOW} top-[74px] left-[322px] w-[258px] p-[8px] motion-reduce:hidden`}
  >
    <div className="relative flex items-center gap-[10px] rounded-[8px] p-[8px]">
      <span
        ref={DOWNLOAD_COURSE.fileHighlight}
        className="absolute inset-0 rounded-[8px] bg-brand-background-subtle"
      />
      <ApplicationIcon className="relative size-[36px] rounded-[8px] p-[7px]" />
      <span className="relative grid grow gap-[8px] font-medium">
        {t('login.downloadTutorial.mockup.dmgFileName')}
        <span className="h-[4px] overflow-hidden rounded-full bg-base-border">
          <span ref={DOWNLOAD_COURSE.progress} className="block h-full origin-left bg-brand-ring" />
        </span>
      </span>
    </div>
  </div>
)

const FileManagerWindow = () => (
  <div ref={DOWNLOAD_COURSE.fileManager} className={`${WINDOW} top-[132px] left-[150px] h-[300px] w-[400px]`}>
    <div className="flex h-[36px] items-center gap-[14px] border-b border-base-border bg-base-background-muted px-[14px] font-semibold">
      <WindowDots />
      {t('login.downloadTutorial.mockup.appName')}
    </div>
    <div className="relative">
      <Icons.ArrowRight className="absolute top-[86px] left-[158px] size-[32px] text-base-foreground-placeholder" />
      <div className="absolute top-[60px] left-[234px] grid w-[84px] justify-items-center gap-[10px]">
        <span ref={DOWNLOAD_COURSE.folder} className="relative">
          <ApplicationsFolder />
          <span
            ref={DOWNLOAD_COURSE.check}
            className="absolute -top-[4px] -right-[6px] grid size-[28px] place-items-center rounded-full bg-success-background text-success-foreground"
          >
            <Icons.Check className="size-[16px] stroke-3" />
          </span>
        </span>
        {t('login.downloadTutorial.mockup.applicationsFolder')}
      </div>
      <div className="absolute top-[60px] left-[30px] grid w-[84px] justify-items-center gap-[10px]">
        <span ref={DOWNLOAD_COURSE.applicationIcon}>
          <ApplicationIcon className="size-[84px] rounded-[20px] p-[18px]" />
        </span>
        <span ref={DOWNLOAD_COURSE.applicationLabel}>{t('login.downloadTutorial.mockup.appName')}</span>
      </div>
    </div>
  </div>
)

const ApplicationIcon = ({ className }: { className: string }) => (
  <img
    src={`${import.meta.env.BASE_URL}logo-mark-light.svg`}
    alt=""
    className={`bg-brand-background shadow-sm ${className}`}
  />
)

const ApplicationsFolder = () => (
  <svg viewBox="0 0 84 84" className="size-[84px]">
    <path
      className="fill-brand-border"
      d="M6 20a6 6 0 0 1 6-6h18a6 6 0 0 1 5 2.6L38 21h34a6 6 0 0 1 6 6v40a6 6 0 0 1-6 6H12a6 6 0 0 1-6-6Z"
    />
    <path className="fill-brand-background-subtle-hover" d="M6 31h72v36a6 6 0 0 1-6 6H12a6 6 0 0 1-6-6Z" />
    <text x="42" y="62" textAnchor="middle" className="fill-brand-foreground-subtle text-[28px] font-bold">
      A
    </text>
  </svg>
)
