/** Text as it is compared: lower case, without accents and punctuation, one blank between words. */
export function plainWords(text: string): string {
  return text
    .normalize('NFD')
    .replaceAll(/\p{Diacritic}/gu, '')
    .toLowerCase()
    .replaceAll(/['’]/g, '')
    .replaceAll(/(?:[^\p{L}\p{N}.%]|\.(?!\d))+/gu, ' ')
    .trim()
}
