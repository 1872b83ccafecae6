import { createRootRoute } from '@tanstack/react-router'
import { RootScreen } from './-components/root-screen'

export const rootRoute = createRootRoute({ component: RootScreen })
