import { computed, shallowRef } from 'vue'
import { ask, tell } from '@/kit/ask'
import { useLoaded } from '@/kit/loaded'
import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { serialNumberApi } from '@/shared/paths'
import { lostWork, restart } from '@/shell/panels/restart'
import { useTeachingMethod } from '@/shell/teaching/use-teaching-method'
import { has } from '@/store/has'
import { t } from '@/texts'
import { useVisit } from '../visit'
import { CONTROL_BOX, getSerialData, queryRobotType, type Component } from './serial-numbers'

/** A new serial number, with the type and the teaching method that belong to it. `close` ends its dialog. */
export function useNewNumber(component: Component, close: () => void) {
  const visit = useVisit()
  const isControlBox = component === CONTROL_BOX
  const hasMethod = isControlBox && has.teachPendantChoice
  const teaching = useTeachingMethod(() => hasMethod)
  const number = shallowRef(isControlBox ? visit.controlBoxNumber : '')
  const isBusy = shallowRef(false)

  // When another number is typed, the type that was found for the last one goes at once.
  const type = useLoaded(
    async (signal) => {
      const found = number.value
        ? await queryRobotType(component, number.value, { signal })
        : undefined
      if (hasMethod) await teaching.read(signal, found?.configName).catch(() => {}) // then none is written
      return found
    },
    () => number.value,
  )

  function enter(text: string) {
    const typed = text.trim()
    if (typed === number.value && type.failed) void type.reload()
    if (typed) number.value = typed
    if (isControlBox) visit.controlBoxNumber = number.value
  }

  function finish() {
    visit.controlBoxNumber = ''
    close()
    void getSerialData()
  }

  async function changeSerialNumber() {
    const order = { type: component, number: number.value }
    if ((await $service(serialNumberApi.changeRobot, 'post', order)) !== 1)
      return tell(t('Write serial number timeout failed please try again later'), {
        title: t('Warning'),
      })
    const isMethodNew = await teaching.apply().catch((error) => {
      void getSerialData() // the number is written all the same
      throw error
    })
    finish()
    if (!has.teachPendantChoice) toast(t('Successfully set.'), 'success')
    if (isMethodNew) await offerRestart()
  }

  async function clear() {
    if (await $service(serialNumberApi.clearSerialNum, 'post', { type: component })) finish()
  }

  const whileBusy = (work: () => Promise<unknown>) => () => {
    isBusy.value = true
    return work().finally(() => (isBusy.value = false))
  }

  return {
    number,
    type: computed(() => type.value),
    method: hasMethod ? teaching.method : undefined,
    isBusy,
    enter,
    write: whileBusy(changeSerialNumber),
    clear: whileBusy(clear),
  }
}

async function offerRestart() {
  const answer = await ask({
    title: t('success'),
    type: 'success',
    text: `${t('Serial number has been written. Teaching mode will take effect after restart.')}\n${lostWork()}`,
    buttons: { later: t('Restart Later'), now: t('Restart Now') },
  })
  if (answer === 'now') await restart('hotRestart')
}
