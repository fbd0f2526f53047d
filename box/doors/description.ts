import { PORTS } from '@/shared/wire/ports'
import type { Box } from '../box'
import { describeRobot } from '../model/description'
import { linkFile, links } from '../model/links'
import { openServer } from './server'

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

/** A picture or a model of a device. */
function publicFile(path: string, { subjects }: Box) {
  const all = subjects.flatMap((one) => Object.entries(one.publicFiles?.() ?? {}))
  return all.find(([name]) => path === `/public/vuro_description/${name}`)?.[1]
}

export function describedAt(path: string, box: Box) {
  const content = descriptionFile(path, box.options.robotType) ?? publicFile(path, box)
  return content
    ? { content, type: path.endsWith('.svg') ? 'image/svg+xml' : undefined }
    : undefined
}

/** The port from which pages load the arm that they draw. */
export const openDescription = ({ options }: Box) =>
  openServer(options.address, PORTS.description, ({ url }, response) => {
    const file = descriptionFile(url!, options.robotType)
    return file ? response.end(file) : response.writeHead(404).end()
  })
