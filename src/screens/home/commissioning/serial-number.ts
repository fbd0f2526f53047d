import { shallowReactive } from 'vue'
import { $service } from '@/link/api/service'
import { serialNumberApi } from '@/shared/paths'

/** 1: the arm, 2: the control box. */
type DeviceType = 1 | 2
export const NAMES: Record<DeviceType, string> = { 1: 'rob1', 2: 'controlbox' }

/** A number that was entered, and what the box thinks of it: nothing until it has answered. */
export interface SerialNumber {
  readonly type: DeviceType
  text: string
  isValid?: boolean
}

export function useSerialNumber(type: DeviceType) {
  const number = shallowReactive<SerialNumber>({ type, text: '' })
  let check = Promise.resolve()

  /** However late the answers come, they count only for their own number. */
  async function verify(text: string) {
    const answer = await $service(serialNumberApi.verifyType, 'post', { type, number: text })
    if (number.text === text) number.isValid = answer === 1
  }

  return {
    number,

    /** A blank text changes nothing. */
    enter(entered: string) {
      const text = entered.trim()
      if (!text) return false
      Object.assign(number, { text, isValid: undefined })
      check = verify(text).catch(() => {}) // it has told why
      return true
    },

    async isValid() {
      await check
      return number.isValid === true
    },
  }
}
