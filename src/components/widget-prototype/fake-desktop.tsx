const WINDOWS = ['top-[18%] left-[14%] h-[46%] w-[44%]', 'top-[38%] left-[44%] h-[44%] w-[40%]']

/** Something behind the widget when it is looked at in a browser. */
export const FakeDesktop = () => (
  <div
    aria-hidden
    className="wp-desktop fixed inset-0 bg-linear-to-br from-brand-background-subtle to-brand-ring"
  >
    <div className="h-[37px] bg-white-100/40" />
    {WINDOWS.map((place) => (
      <div key={place} className={`absolute rounded-xl bg-white-100/50 shadow-xl ${place}`}>
        <div className="h-9 rounded-t-xl bg-white-100/40" />
      </div>
    ))}
  </div>
)
