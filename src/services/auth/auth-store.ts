import { create } from 'zustand'
import { createJSONStorage, persist } from 'zustand/middleware'
import { localMemory } from '@/utils/storage/local-storage'
import { forgetUnsentSignOut } from './unsent-sign-out'

interface AuthState {
  isAuthenticated: boolean
  /** The desktop application's bearer token. In a browser the session is a cookie that no page reads. */
  accessToken: string | null
  /** Changes with every sign-in and sign-out, so that an old request's late failure ends no newer session. */
  sessionNumber: number
  setAuthenticated: () => void
  clearAuthenticated: () => void
  setToken: (token: string) => void
  clearToken: () => void
}

export const useAuthStore = create<AuthState>()(
  persist(
    (set) => ({
      isAuthenticated: false,
      accessToken: null,
      sessionNumber: 0,
      setAuthenticated: () =>
        set(({ isAuthenticated, sessionNumber }) => ({
          isAuthenticated: true,
          sessionNumber: isAuthenticated ? sessionNumber : sessionNumber + 1,
        })),
      clearAuthenticated: () =>
        set(({ sessionNumber }) => ({
          isAuthenticated: false,
          accessToken: null,
          sessionNumber: sessionNumber + 1,
        })),
      setToken: (accessToken) => set({ accessToken }),
      clearToken: () => set({ accessToken: null }),
    }),
    {
      name: 'auth-storage',
      storage: createJSONStorage(() => localMemory),
      partialize: ({ isAuthenticated }) => ({ isAuthenticated }),
    },
  ),
)

/** For code outside the screen tree. */
export const getAuthStoreState = useAuthStore.getState

export const useIsAuthenticated = () => useAuthStore((state) => state.isAuthenticated)
export const useAccessToken = () => useAuthStore((state) => state.accessToken)

export function markSignedIn() {
  forgetUnsentSignOut()
  getAuthStoreState().setAuthenticated()
}
export const setAccessToken = (token: string) => getAuthStoreState().setToken(token)
export const clearAccessToken = () => getAuthStoreState().clearToken()
