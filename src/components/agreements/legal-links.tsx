/*
 * Renders the links to the terms, the privacy policy and the BAA. The three text links hand their
 * address to LegalLink, which sets the look and the new tab, while ReadBaaButton puts the BAA's
 * address on an anchor dressed as a button. LegalLink stands last, which works because it is
 * looked up at render, after the module has loaded.
 */
import type { ComponentProps } from 'react'
import { cn } from 'tailwind-variants'
import { Button, type ButtonProps } from '@/components/kit/actions/button'
import { Icons } from '@/components/kit/foundations/icons'
import { env } from '@/config/environment/env'
import { t } from '@/i18n'

/**
 * No href, so the type keeps callers from replacing the address through rest.
 */
type LegalLinkProps = Omit<ComponentProps<'a'>, 'href'>

/** The documents that people agree to, each in a tab of its own. Children replace the usual label. */

export const TermsOfServiceLink = ({ children = t('legal.termsOfService'), ...rest }: LegalLinkProps) => (
  <LegalLink href={`${env.PRODUCT_SITE_URL}/terms`} {...rest}>
    {children}
  </LegalLink>
)

export const PrivacyPolicyLink = ({ children = t('legal.privacyPolicy'), ...rest }: LegalLinkProps) => (
  <LegalLink href={`${env.PRODUCT_SITE_URL}/privacy-policy`} {...rest}>
    {children}
  </LegalLink>
)

const BAA_DOCUMENT_URL = `${env.API_URL}/baa/document`

export const BaaLink = ({ children = t('register.baaLink'), ...rest }: LegalLinkProps) => (
  <LegalLink href={BAA_DOCUMENT_URL} {...rest}>
    {children}
  </LegalLink>
)

/** The same document for those who are about to sign it. */
export const ReadBaaButton = ({
  children,
  ...rest
}: Pick<ButtonProps, 'size' | 'className' | 'children'>) => (
  <Button variant="secondary" SuffixIcon={<Icons.ArrowUpRight />} asChild {...rest}>
    <a href={BAA_DOCUMENT_URL} target="_blank" rel="noreferrer">
      {children}
    </a>
  </Button>
)

/**
 * className is taken out of rest to be joined with the link's own classes; left in rest, it would
 * replace them.
 */
const LegalLink = ({ className, children, ...rest }: ComponentProps<'a'>) => (
  <a
    target="_blank"
    rel="noreferrer"
    className={cn(
      'rounded-xs font-semibold text-brand-foreground-subtle underline underline-offset-4 focus-ring',
      className,
    )}
    {...rest}
  >
    {children}
  </a>
)
