import { useLayoutEffect, useRef, type ComponentProps } from 'react'
import { cn } from 'tailwind-variants'
import { TextArea } from '@/components/kit/text/text-area'

/** As high as its text. Give it a `max-h-…` to let it scroll from there on. */
export function GrowingTextArea({ className, ...props }: ComponentProps<typeof TextArea>) {
  const field = useRef<HTMLTextAreaElement>(null)
  useLayoutEffect(() => {
    const { current } = field
    if (!current || CSS.supports('field-sizing', 'content')) return
    current.style.height = 'auto'
    current.style.height = `${current.scrollHeight}px`
  })
  return <TextArea ref={field} rows={1} className={cn('field-sizing-content', className)} {...props} />
}
