import { SettingsIndexMenu } from './-components/settings-index-menu'

export const SettingsPage = () => <SettingsIndexMenu />
