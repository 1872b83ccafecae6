/** How long an instruction to the AI was, for analytics. */
export function instructionLengthBucket(characters: number): '1_20' | '21_100' | '101_500' | '500_plus' {
  if (characters <= 20) return '1_20'
  if (characters <= 100) return '21_100'
  return characters <= 500 ? '101_500' : '500_plus'
}
