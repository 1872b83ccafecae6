export { PROJECT_DESCRIPTION_MAX, projectFormSchema, type Project, type ProjectInput } from './records'
export * from './queries'
