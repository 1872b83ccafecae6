// Builds the pages that journeys and `npm start` use, unless they are there already.
import { buildPages } from './kept-builds.ts'

if (!(await buildPages())) process.exitCode = 1
