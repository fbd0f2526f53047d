import { once } from 'node:events'
import { createServer } from 'node:http'
import { PORTS } from '../src/shared/wire/ports'
import type { Box, Door } from './box'
import { isWelcome } from './origin'
import { describeRobot } from './robot/description'
import { linkFile, links } from './robot/model/links'

const files = new Map<string, Buffer>()

/** The file at a path: the arm's description, or the mesh of one of its links. */
export function descriptionFile(path: string, robotType: string) {
  if (path === `/public/vuro_description/urdf/${robotType}.urdf`) return describeRobot(robotType)
  const folder = `/vuro_description/meshes/${robotType}/`
  const link = Object.keys(links).find((name) => path === `${folder}${name}.3ds`)
  if (!link) return undefined
  const file = files.get(link) ?? linkFile(link)
  files.set(link, file)
  return file
}

/** The port from which pages load the arm that they draw. */
export async function openDescription({ options }: Box): Promise<Door> {
  const server = createServer(({ url, headers }, response) => {
    if (!isWelcome(headers)) return response.writeHead(403).end()
    response.setHeader('access-control-allow-origin', '*')
    const file = descriptionFile(url!, options.robotType)
    return file ? response.end(file) : response.writeHead(404).end()
  })
  server.listen(PORTS.description, options.address)
  await once(server, 'listening')
  return {
    close() {
      server.close()
      server.closeAllConnections()
    },
  }
}
