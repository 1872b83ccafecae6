import { toast } from 'sonner'
import { t } from '@/i18n'
import { quillmereAuthApi, quillmereLoginErrorKey } from '@/services/auth'

/** Connects the partner's account after the sign-in that it asked for. The sign-in stands either way. */
export async function linkQuillmereAccount() {
  try {
    await quillmereAuthApi.linkAccount()
    toast.success(t('login.quillmere.linked'))
  } catch (error) {
    toast.error(t(quillmereLoginErrorKey(error)))
  }
}
