import { Document, Link, Page, StyleSheet, Text, View } from '@react-pdf/renderer'
import type { ReactNode } from 'react'
import { env } from '@/config/environment/env'
import { t } from '@/i18n'
import { PDF_FONT } from './pdf-fonts'
import { PdfLogo } from './pdf-logo'

/** What the bodies of all documents share. */
export const bodyStyles = StyleSheet.create({
  paragraph: { marginBottom: 10 },
  text: { fontSize: 11, lineHeight: 1.4 },
})

const styles = StyleSheet.create({
  // Signs are printed as they were typed: the font would draw "->" as an arrow.
  page: { padding: 48, fontFamily: PDF_FONT.TEXT, fontFeatureSettings: { calt: 0 }, color: '#251f1d' },
  title: { marginTop: 20, marginBottom: 6, fontFamily: PDF_FONT.BOLD, fontSize: 16 },
  metadata: { marginBottom: 16, fontSize: 10, color: '#625f5c' },
  divider: { marginBottom: 20, borderBottom: '0.5pt solid #e0dedb' },
  footer: {
    marginTop: 24,
    borderTop: '0.5pt solid #f1f0ef',
    paddingTop: 10,
    fontSize: 9,
    color: '#7c7a77',
  },
  link: { color: '#7c7a77', textDecoration: 'none' },
})

interface BrandedPdfDocumentProps {
  title: string
  metadata: readonly (string | null | undefined)[]
  children: ReactNode
}

export function BrandedPdfDocument({ title, metadata, children }: BrandedPdfDocumentProps) {
  const site = env.PRODUCT_SITE_URL
  const facts = metadata.filter((fact) => fact?.trim())
  return (
    <Document title={title}>
      <Page size="A4" style={styles.page}>
        <Link src={site}>
          <PdfLogo />
        </Link>
        <Text style={styles.title}>{title}</Text>
        {facts.length > 0 && <Text style={styles.metadata}>{facts.join(' · ')}</Text>}
        <View style={styles.divider} />
        {children}
        <Text style={styles.footer} wrap={false}>
          Halvend · {t('pdf.confidential')} ·{' '}
          <Link src={site} style={styles.link}>
            {new URL(site).host}
          </Link>
        </Text>
      </Page>
    </Document>
  )
}
