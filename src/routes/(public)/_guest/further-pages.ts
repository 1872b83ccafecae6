// What guests open from the sign-in page or from a mail: a small file of its own, fetched right after the first one.
export { ForgotPasswordPage } from './forgot-password/page'
export { RegisterPage } from './register/page'
export { ResetPasswordPage } from './reset-password/page'
