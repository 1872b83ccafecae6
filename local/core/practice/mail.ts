import type { World } from '../world/world.ts'

/** Mails go nowhere but into the log; the page at `/__local/` is their outbox. */
export function sendMail(world: World, mail: { to: string; subject: string; text: string }): void {
  world.log.add({ kind: 'mail', ...mail, links: mail.text.match(/https?:\/\/\S+/g) ?? [] })
}
