import { gates, type Gate } from '@/shared/versions/gates'
import { checkVersion } from '@/shared/versions/versions'
import type { Box } from '../box'

/** An older box doesn't know the services that came with a later interface. */
export const isKnown = (path: string, { subjects, options }: Box) =>
  subjects
    .flatMap(({ since }) => Object.entries(since ?? {}))
    .filter(([, starts]) => starts.some((start) => path.startsWith(start)))
    .every(([gate]) => checkVersion(options.interfaceVersion, ...gates[gate as Gate]))
