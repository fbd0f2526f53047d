/*
 * Opens a subject's port through the same `serveRoutes` as the main one, with the port object
 * itself as the manners. A port without routes gets an empty table, and one with `sockets` takes
 * web sockets too.
 */
import { PORTS } from '@/shared/wire/ports'
import type { Box } from '../box'
import type { Port, Ports } from '../subject'
import { fieldOf } from '../types/declared'
import { serveRoutes, type RouteTable } from './http'
import { openServer } from './server'

/** A port that a subject has declared. */
export function openPort(box: Box, name: keyof Ports) {
  const port: Port = box.ports[name]
  const routes = (port.routes ?? {}) as RouteTable
  const serve = serveRoutes(box.faults, routes, fieldOf(box.types.ports, name), port)
  return openServer(box.options.address, PORTS[name], serve, port.sockets)
}
