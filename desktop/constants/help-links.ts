/** The product's web site. */
export const SUPPORT_URL = process.env['SUPPORT_URL'] ?? 'http://localhost:4100/site'
