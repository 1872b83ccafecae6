declare module 'vitest' {
  interface ProvidedContext {
    /** For component tests: where the local services answer. All of them share one practice. */
    servicesAddress: string
  }
}

// oxlint-disable-next-line unicorn/require-module-specifiers -- only a module can add to another one
export {}
