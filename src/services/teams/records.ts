// What a team is and what its roles may do: schemas and rules that cost nothing to read.

export * from './team'
export * from './role-permissions'
export * from './role-options'
export * from './record-access'
export * from './settings-paths'
export * from './clinic-team'
export * from './invitations'
