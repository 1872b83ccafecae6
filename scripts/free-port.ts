import { connect } from 'node:net'

/** Browsers take either for `localhost`. */
const ADDRESSES = ['127.0.0.1', '::1']

/** The port, or the next one at which nobody answers. */
export async function findFreePort(port: number): Promise<number> {
  return (await isTaken(port)) ? findFreePort(port + 1) : port
}

export async function isTaken(port: number): Promise<boolean> {
  const answers = await Promise.all(ADDRESSES.map((host) => isAnswering(host, port)))
  return answers.includes(true)
}

function isAnswering(host: string, port: number): Promise<boolean> {
  return new Promise((resolve) => {
    const attempt = connect({ host, port })
    attempt.once('error', () => resolve(false))
    attempt.once('connect', () => {
      attempt.destroy()
      resolve(true)
    })
  })
}
