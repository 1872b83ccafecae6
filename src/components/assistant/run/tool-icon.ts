import type { Icons } from '@/components/kit/foundations/icons'
import { NODE_KIND, RENDER_UI_TOOL, REMEMBER_TOOL, type TimelineNode } from '@/services/assistant'

type IconName = keyof typeof Icons

const TOOL_ICONS = new Map<string, IconName>([
  ['search_record', 'Search'],
  ['grep', 'Search'],
  ['glob', 'Search'],
  ['web_search', 'Globe'],
  ['read_record', 'BookOpen'],
  ['fetch_document', 'FileText'],
  ['read_file', 'FileText'],
  ['list_documents', 'Folder'],
  ['ls', 'Folder'],
  ['sessions', 'Calendar'],
  ['patients', 'Users'],
  ['account', 'CircleUser'],
  [REMEMBER_TOOL, 'Bookmark'],
  ['memory_edit', 'Bookmark'],
  ['memory_write', 'Bookmark'],
  ['write_file', 'FilePen'],
  ['edit_file', 'FilePen'],
  ['delete', 'Trash'],
  ['execute', 'SquareTerminal'],
  [RENDER_UI_TOOL, 'ChartColumn'],
  ['suggest', 'Lightbulb'],
])

export const toolIcon = ({ name, kind }: Pick<TimelineNode, 'name' | 'kind'>): IconName =>
  TOOL_ICONS.get(name) ?? (kind === NODE_KIND.skill ? 'Puzzle' : 'Wrench')
