import { shallowRef, watch } from 'vue'
import { loadable, useLoaded } from '@/kit/loaded'
import { useScope } from '@/kit/scope'
import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { agvApi } from '@/shared/paths'
import { THIS_CLIENT } from '@/shared/wire/mobile-base'
import { PORTS } from '@/shared/wire/ports'
import { dispatch, state } from '@/store'
import { t } from '@/texts'
import { readMap, readRobotInfo } from '../../requests'
import { agvSocket } from './socket'

/** The page's link to the base and its socket, while the page is shown. `beforeClosing` may still send. */
export function useLink(beforeClosing: () => void) {
  /** As this page has last heard. The feed may end the link in the store without closing the tabs. */
  const hasTabs = shallowRef(false)
  const isBusy = shallowRef(false)
  /** A new link gives a socket that was lost another try. */
  const socketTries = shallowRef(0)
  const isLinked = () => state.data.agvIsConnect
  /** A link without records is of little use: the operator can make it anew. */
  const mayConnect = () => !isLinked() || agvSocket.isLost
  const [map, robotInfo] = [loadable(readMap), loadable(readRobotInfo)]
  const boxAddress = () => state.ipConnect.backendIP

  function takeLink(isLinked: boolean) {
    dispatch('data/agvIsConnect', isLinked)
    hasTabs.value = isLinked
  }
  /** Only here is the last reading forgotten: a controller that comes back by itself isn't asked again. */
  function readBase() {
    for (const read of [map, robotInfo]) {
      read.drop()
      void read.reload()
    }
  }

  const check = useLoaded(async (signal) => {
    const answer = await $service(agvApi.agvIsConnect, 'post', THIS_CLIENT, { signal }).catch(
      () => false,
    )
    if (signal.aborted) return
    takeLink(answer === true || answer === 1)
    if (hasTabs.value) readBase()
  }, boxAddress)

  const scope = useScope()
  scope.own(() =>
    watch(
      [boxAddress, socketTries],
      ([address], _before, onCleanup) => {
        if (address) agvSocket.connect(address, PORTS.agvSocket).catch(() => {}) // the monitor keeps its values
        onCleanup(() => {
          beforeClosing()
          void agvSocket.close()
        })
      },
      { immediate: true },
    ),
  )
  scope.own(() => watch(() => state.data.agvCtrlConnectBknd, takeLink))

  async function connect() {
    if (!(await $service(agvApi.agvConnect, 'post', THIS_CLIENT)))
      return toast(t('Connection failed'), 'error')
    dispatch('data/agvLow30Close', false)
    dispatch('data/agvLow15Close', false)
    takeLink(true)
    readBase()
    if (agvSocket.isLost) socketTries.value++
    $service(agvApi.agvZOLMRefreshStation, 'post').catch(() => {}) // it was shown
  }

  async function disconnect() {
    await $service(agvApi.agvDisconnect, 'post', THIS_CLIENT)
    takeLink(false)
  }

  const change = (link: () => Promise<unknown>) => async () => {
    check.cancel() // its answer would be about the link before
    isBusy.value = true
    await link().finally(() => (isBusy.value = false))
  }

  return {
    hasTabs,
    isLinked,
    mayConnect,
    isBusy,
    map,
    robotInfo,
    connect: change(connect),
    disconnect: change(disconnect),
  }
}
