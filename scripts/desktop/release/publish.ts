import { execFileSync } from 'node:child_process'
import { feedPath, type Release } from './release.ts'

/** Names and keys of the store are the deployment's; its command-line client reads the keys itself. */
export function publish(
  folder: string,
  icon: string,
  release: Release,
  environment: NodeJS.ProcessEnv,
): void {
  const { UPDATE_BUCKET, UPDATE_BUCKET_ENDPOINT, UPDATE_BUCKET_REGION } = environment
  const place = [
    ...(UPDATE_BUCKET_ENDPOINT ? ['--endpoint-url', UPDATE_BUCKET_ENDPOINT] : []),
    ...(UPDATE_BUCKET_REGION ? ['--region', UPDATE_BUCKET_REGION] : []),
  ]
  const copy = (from: string, to: string, ...options: string[]) =>
    execFileSync('aws', ['s3', 'cp', from, `s3://${UPDATE_BUCKET}/${to}`, ...options, ...place], {
      stdio: 'inherit',
    })
  const feed = `${feedPath(release)}/`
  copy(icon, 'icon.ico')
  // The lists come last: they never name a file that is not there yet.
  copy(folder, feed, '--recursive', '--exclude', 'RELEASES*')
  copy(folder, feed, '--recursive', '--exclude', '*', '--include', 'RELEASES*', '--cache-control', 'no-cache')
}
