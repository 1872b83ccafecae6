import { IS_DESKTOP_APP } from '@/utils/client-environment'
import { BrowserLogin } from './-components/browser-login'
import { DesktopLoginScreen } from './-components/desktop-login-screen'

/** The desktop application never asks for a password: it signs in through the system's browser. */
export const LoginPage = () => (IS_DESKTOP_APP ? <DesktopLoginScreen /> : <BrowserLogin />)
