import { cn } from 'tailwind-variants'
import { Input } from '@/components/kit/forms/input'
import { Icons } from '@/components/kit/foundations/icons'
import { t } from '@/i18n'
import { useTypedSearchText, type SearchedRoute } from './use-paginated-search-text'

type ListSearchFieldProps = { path: SearchedRoute; placeholder?: string; className?: string }

export function ListSearchField({ path, placeholder, className }: ListSearchFieldProps) {
  const [text, setText] = useTypedSearchText(path)
  return <SearchInput placeholder={placeholder} className={className} value={text} onChange={setText} />
}

type SearchInputProps = {
  value: string
  onChange: (text: string) => void
  placeholder?: string
  className?: string
}

/** The search of a list that keeps its text elsewhere than in the address. */
export const SearchInput = ({
  value,
  onChange,
  placeholder = t('common.filter'),
  className,
}: SearchInputProps) => (
  <Input
    type="search"
    size="xs"
    left={<Icons.Search />}
    containerClassName={cn('md:w-64', className)}
    aria-label={placeholder}
    placeholder={placeholder}
    value={value}
    onChange={({ target }) => onChange(target.value)}
  />
)
