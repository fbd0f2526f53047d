import { computed, inject, provide, watch, type InjectionKey } from 'vue'
import { writeLog } from '@/host/log'
import { useLoaded } from '@/kit/loaded'
import { $service } from '@/link/api/service'
import { IO_INTERVAL } from '@/link/connection/live-values'
import { isChannelLocked } from '@/link/fieldbus/output-lock'
import { useWrittenValues } from '@/link/fieldbus/written-values'
import { currentInstallation, installationWrites } from '@/link/installation/current'
import { getRobotProxy } from '@/link/sdk/sdk'
import { bitsOf } from '@/shared/formats/bits'
import { ioApiPaths } from '@/shared/paths'
import type { IoChannel, IoKind, IoLists } from '@/shared/wire/io'
import { state } from '@/store'
import { KINDS, type Kind } from './kinds'

export type ChannelValue = number | boolean

export const readRobotLists = (signal: AbortSignal) =>
  $service(ioApiPaths.getIo, 'get', undefined, { signal })
export const readLinkLists = (signal: AbortSignal) =>
  $service(ioApiPaths.getLinkIo, 'get', undefined, { signal })

async function readAllLists(signal: AbortSignal): Promise<IoLists> {
  const [robot, link] = await Promise.all([readRobotLists(signal), readLinkLists(signal)])
  return { ...robot, ...link }
}

/**
 * Read whenever the component is shown, and when a change on a page that was just left is taken. Dropped at once when
 * another box or installation comes.
 */
export function useLoadedFromBox<Value>(read: (signal: AbortSignal) => Promise<Value>) {
  const loaded = useLoaded(
    async (signal) => (currentInstallation.value ? read(signal) : undefined),
    () => currentInstallation.value,
  )
  watch(installationWrites, () => loaded.reload())
  return loaded
}

async function send(call: NonNullable<Kind['call']>, index: number, value: ChannelValue) {
  const log = (end: string) =>
    writeLog(`getRobotProxy().getIoControl().${call}(${index},${value})${end}`, {
      caller: 'setOutput',
    })
  try {
    const code = await getRobotProxy()
      .getIoControl()
      [call](index, value as never)
    log(` => ${code}`)
    return code
  } catch (error) {
    log(` error:${error}`)
    throw error
  }
}

/** The values of one kind, by their numbers. The store replaces `ioData` whole: only this field's changes get through. */
function useValues({ topic, call }: Kind) {
  const field = computed(() => state.data.ioData[topic])
  const values = computed<readonly ChannelValue[]>(() => {
    if (field.value === null) return []
    return typeof field.value === 'object' ? field.value : bitsOf(field.value)
  })
  const live = (index: number): ChannelValue | undefined => values.value[index]
  if (!call) return { shown: live }

  const { shown, write } = useWrittenValues({ topic, interval: IO_INTERVAL, live })
  return {
    shown,
    write: (index: number, value: ChannelValue) =>
      write(index, value, () => send(call, index, value)),
  }
}

/** The lists of the box, their live state and the way to set an output. What is drawn inside takes `injectIoChannels`. */
export function useIoChannels(read: (signal: AbortSignal) => Promise<IoLists> = readAllLists) {
  const io = ioChannels(read)
  provide(KEY, io)
  return io
}

function ioChannels(read: (signal: AbortSignal) => Promise<IoLists>) {
  // A list that a reply lacks stays as it was.
  const loaded = useLoadedFromBox(async (signal): Promise<IoLists> => {
    const reply = await read(signal)
    return { ...known(), ...reply }
  })
  const known = (): IoLists | undefined => loaded.value
  const values = Object.fromEntries(
    Object.entries(KINDS).map(([name, kind]) => [name, useValues(kind)]),
  )

  /** Not set while the value isn't known. */
  const valueOf = (kind: IoKind, { index }: IoChannel) => values[kind].shown(index)
  const isHigh = (kind: IoKind, channel: IoChannel) => {
    const value = valueOf(kind, channel)
    return value === undefined ? undefined : !!value
  }
  const canSet = (kind: IoKind, channel: IoChannel) =>
    !!KINDS[kind].call && !isChannelLocked(kind, channel) && valueOf(kind, channel) !== undefined

  return {
    lists: loaded,
    listOf: (kind: IoKind) => loaded.value?.[kind] ?? [],
    valueOf,
    isHigh,
    canSet,
    setOutput(kind: IoKind, channel: IoChannel, value: ChannelValue) {
      if (canSet(kind, channel)) void values[kind].write?.(channel.index, value)
    },
  }
}

const KEY: InjectionKey<ReturnType<typeof ioChannels>> = Symbol('I/O channels')

export const injectIoChannels = () => inject(KEY)!

/** For the component that draws a channel: only what changes in that channel redraws it. */
export function useChannel(props: { readonly kind: IoKind; readonly channel: IoChannel }) {
  const io = injectIoChannels()
  return {
    value: computed(() => io.valueOf(props.kind, props.channel)),
    isHigh: computed(() => io.isHigh(props.kind, props.channel)),
    canSet: computed(() => io.canSet(props.kind, props.channel)),
    set: (value: ChannelValue) => io.setOutput(props.kind, props.channel, value),
  }
}
