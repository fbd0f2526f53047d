import type { TcpEntry } from '@/shared/wire/installation'
import type { PayloadEntry } from '@/shared/wire/payloads'

// A backend leaves out the lists of numbers that were never set, or sends them empty.

const orZeros = (values: number[] | undefined, length: number) =>
  values?.length === length ? values : Array<number>(length).fill(0)

/** Of several defaults the last one counts. */
export const mendTcps = (tcps: TcpEntry[]) =>
  tcps.map((tcp): TcpEntry => ({
    ...tcp,
    offset: tcp.offset?.length ? tcp.offset : orZeros([], 6),
    isDefault: tcp === tcps.findLast(({ isDefault }) => isDefault),
  }))

export const mendPayloads = (payloads: PayloadEntry[]) =>
  payloads.map((payload) => ({
    ...payload,
    cog: orZeros(payload.cog, 3),
    inertiaMatrix: orZeros(payload.inertiaMatrix, 9),
  }))
