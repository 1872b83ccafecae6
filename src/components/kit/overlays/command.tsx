import { Command as CommandPrimitive } from 'cmdk'
import type { ComponentProps } from 'react'
import { cn } from 'tailwind-variants'
import { Icons } from '../foundations/icons'

/** A text box that filters a list of choices as one types. */
export const Command = { Root, Input, List, Empty, Group, Item, Separator, Shortcut }

function Root({ className, ...rest }: ComponentProps<typeof CommandPrimitive>) {
  return (
    <CommandPrimitive
      data-slot="command"
      className={cn('flex size-full flex-col overflow-hidden rounded-lg text-base-foreground', className)}
      {...rest}
    />
  )
}

type InputProps = ComponentProps<typeof CommandPrimitive.Input> & { wrapperClassName?: string }

function Input({ className, wrapperClassName, ...rest }: InputProps) {
  return (
    <div
      data-slot="command-input-wrapper"
      className={cn('flex items-center gap-2 border-b border-base-border px-3', wrapperClassName)}
    >
      <Icons.Search className="shrink-0 text-base-foreground-placeholder" />
      <CommandPrimitive.Input
        data-slot="command-input"
        className={cn(
          'h-10 w-full bg-transparent text-sm outline-none placeholder:text-base-foreground-placeholder',
          'disabled:cursor-not-allowed disabled:text-disable-foreground max-md:text-base',
          className,
        )}
        {...rest}
      />
    </div>
  )
}

function List({ className, ...rest }: ComponentProps<typeof CommandPrimitive.List>) {
  return (
    <CommandPrimitive.List
      data-slot="command-list"
      className={cn('max-h-52 scroll-py-1 overflow-x-hidden overflow-y-auto p-1', className)}
      {...rest}
    />
  )
}

function Empty({ className, ...rest }: ComponentProps<typeof CommandPrimitive.Empty>) {
  return (
    <CommandPrimitive.Empty
      data-slot="command-empty"
      className={cn('py-6 text-center text-sm text-base-foreground-muted', className)}
      {...rest}
    />
  )
}

function Group({ className, ...rest }: ComponentProps<typeof CommandPrimitive.Group>) {
  return (
    <CommandPrimitive.Group
      data-slot="command-group"
      className={cn(
        '[&_[cmdk-group-heading]]:px-2 [&_[cmdk-group-heading]]:py-1.5 [&_[cmdk-group-heading]]:text-xs',
        '[&_[cmdk-group-heading]]:font-medium [&_[cmdk-group-heading]]:text-base-foreground-muted',
        className,
      )}
      {...rest}
    />
  )
}

function Item({ className, ...rest }: ComponentProps<typeof CommandPrimitive.Item>) {
  return (
    <CommandPrimitive.Item
      data-slot="command-item"
      className={cn(
        'flex cursor-default items-center gap-2 rounded-md px-2 py-1.5 text-sm outline-none select-none',
        'data-[selected=true]:highlight',
        'data-[disabled=true]:pointer-events-none data-[disabled=true]:opacity-50',
        '[&_svg]:size-4 [&_svg]:shrink-0 [&_svg]:text-base-foreground-muted',
        className,
      )}
      {...rest}
    />
  )
}

function Separator({ className, ...rest }: ComponentProps<typeof CommandPrimitive.Separator>) {
  return (
    <CommandPrimitive.Separator
      data-slot="command-separator"
      aria-hidden // a list of options may hold nothing else
      className={cn('-mx-1 my-1 h-px bg-base-border', className)}
      {...rest}
    />
  )
}

function Shortcut({ className, ...rest }: ComponentProps<'span'>) {
  return (
    <span
      data-slot="command-shortcut"
      className={cn('ml-auto text-xs tracking-widest text-base-foreground-placeholder', className)}
      {...rest}
    />
  )
}
