/*
 * Dresses the Radix tabs in one of two looks. `Root` takes the look once and passes it down by
 * context; `List` and `Trigger` read it there and ask `tabsVariants` for the classes of their own
 * slot. Which tab is open stays with Radix or with the caller, and `Root` only listens in on each
 * change.
 */
import { Tabs as TabsPrimitive } from 'radix-ui'
import { createContext, useContext, type ComponentProps } from 'react'
import { cn, tv, type VariantProps } from 'tailwind-variants'
import { tellTabOpened } from '@/utils/windows/opened-tab'

/**
 * `size` has no classes of its own and counts only together with `segmented`, through the compound
 * variants. An underlined list looks the same in `sm` and `md`.
 */
const tabsVariants = tv({
  slots: {
    list: '',
    trigger: [
      'relative inline-flex items-center justify-center gap-1.5 text-sm whitespace-nowrap transition-colors focus-ring-inset disabled:pointer-events-none disabled:text-disable-foreground',
      // A phone with large letters.
      'max-[22rem]:px-2 max-[22rem]:whitespace-normal max-[22rem]:[&_svg]:hidden',
    ],
  },
  variants: {
    variant: {
      underline: {
        list: 'flex items-center max-[22rem]:flex-wrap border-b border-base-border',
        trigger: [
          '-mb-px rounded-t-sm px-4 py-2.5 font-medium text-base-foreground-muted hover:bg-base-background-hover',
          'after:absolute after:inset-x-0 after:bottom-0 after:h-0.5 after:scale-x-0 after:bg-brand-background after:transition-transform after:content-[""]',
          // Bold by a stroke: a bold face is wider, and the other tabs would jump at each choice.
          'data-[state=active]:[-webkit-text-stroke:0.035em_currentColor]',
          'data-[state=active]:text-base-foreground data-[state=active]:after:scale-x-100',
          'disabled:after:bg-disable-border',
        ],
      },
      segmented: {
        list: 'inline-flex w-fit gap-0.5 rounded-full bg-disable-background',
        trigger: [
          'flex-1 rounded-full font-semibold text-base-foreground-placeholder hover:text-base-foreground',
          'data-[state=active]:bg-base-background data-[state=active]:text-base-foreground data-[state=active]:shadow-sm',
        ],
      },
    },
    size: { md: {}, sm: {} },
  },
  compoundVariants: [
    { variant: 'segmented', size: 'md', class: { list: 'p-1', trigger: 'px-4 py-2' } },
    { variant: 'segmented', size: 'sm', class: { list: 'p-0.5', trigger: 'px-3 py-1' } },
  ],
  defaultVariants: { variant: 'underline', size: 'md' },
})

type TabsLook = VariantProps<typeof tabsVariants>

/**
 * An empty look is enough as a default, because `tabsVariants` fills in `underline` and `md` for
 * whatever is undefined. A `Root` without a `size` relies on the same rule.
 */
const TabsLookContext = createContext<TabsLook>({})

export const Tabs = { Root, List, Trigger, Content }

function Root({
  variant = 'underline',
  size,
  className,
  onValueChange,
  ...props
}: ComponentProps<typeof TabsPrimitive.Root> & TabsLook) {
  return (
    <TabsLookContext value={{ variant, size }}>
      <TabsPrimitive.Root
        data-slot="tabs"
        data-variant={variant}
        className={cn('flex flex-col gap-4', className)}
        onValueChange={(value) => {
          // The caller hears of the new tab first, then `tellTabOpened` runs, even when no handler
          // was given. `onValueChange` is taken out of the props above, since the spread below
          // would otherwise put the caller's handler in place of this one.
          onValueChange?.(value)
          tellTabOpened()
        }}
        {...props}
      />
    </TabsLookContext>
  )
}

function List({ className, ...props }: ComponentProps<typeof TabsPrimitive.List>) {
  // The caller's `className` goes through the slot function, so it is joined to the classes of the
  // look instead of replacing them.
  const { list } = tabsVariants(useContext(TabsLookContext))
  return <TabsPrimitive.List data-slot="tabs-list" className={list({ className })} {...props} />
}

function Trigger({ className, ...props }: ComponentProps<typeof TabsPrimitive.Trigger>) {
  const { trigger } = tabsVariants(useContext(TabsLookContext))
  return <TabsPrimitive.Trigger data-slot="tabs-trigger" className={trigger({ className })} {...props} />
}

/** `forceMount` keeps it, and what was typed in it, while another tab is shown. */
function Content({ className, ...props }: ComponentProps<typeof TabsPrimitive.Content>) {
  // A panel kept by `forceMount` is not hidden by Radix when its tab is inactive, so the class for
  // the inactive state has to do it. Without it all such panels would show at once.
  return (
    <TabsPrimitive.Content
      data-slot="tabs-content"
      className={cn('min-h-0 flex-1 rounded-sm focus-ring-inset data-[state=inactive]:hidden', className)}
      {...props}
    />
  )
}
