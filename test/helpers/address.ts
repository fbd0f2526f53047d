import { createServer, type Server } from 'node:net'

/** A port that nobody else can have until it is closed or this process ends; nothing if it is taken. */
export function holdPort(host: string, port: number) {
  return new Promise<Server | undefined>((resolve) => {
    const server = createServer().unref()
    server.once('error', () => resolve(undefined)).listen(port, host, () => resolve(server))
  })
}

const CLAIM = 8089 // no port of a box

/**
 * The first loopback address that no other test has. Its whole subnet comes with it, so a page there discovers no
 * other test's box.
 */
export async function freeAddress() {
  for (let subnet = 1; subnet < 255; subnet++) {
    const address = `127.1.${subnet}.1`
    if (await holdPort(address, CLAIM)) return address
  }
  throw new Error('No loopback address is free')
}

/** Another address of the same subnet. */
export const neighbourOf = (address: string, last: number) => address.replace(/\d+$/, String(last))
