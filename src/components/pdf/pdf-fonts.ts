import bold from '@expo-google-fonts/inter/700Bold/Inter_700Bold.ttf?url'
import italic from '@expo-google-fonts/inter/400Regular_Italic/Inter_400Regular_Italic.ttf?url'
import regular from '@expo-google-fonts/inter/400Regular/Inter_400Regular.ttf?url'
import { Font } from '@react-pdf/renderer'

/** The fonts that every PDF reader has lack signs that notes are full of: ≥, →, µ. */
export const PDF_FONT = { TEXT: 'Inter', BOLD: 'Inter Bold', ITALIC: 'Inter Italic' } as const

Font.register({ family: PDF_FONT.TEXT, src: regular })
Font.register({ family: PDF_FONT.BOLD, src: bold })
Font.register({ family: PDF_FONT.ITALIC, src: italic })

// Names and drugs stay in one piece.
Font.registerHyphenationCallback((word) => [word])
