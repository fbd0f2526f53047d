import { ask } from '../../kit/ask'
import { preferencesApi } from '../../shared/paths'
import { formatDateTime } from '../../shared/times'
import { dispatch } from '../../store'
import { htmlSource } from '../../store/getters'
import { t } from '../../texts'
import type { Connection } from './connection'
import { post } from './services'

const NOTICEABLE = 15_000 // ms

const clientClock = () => ({
  date: formatDateTime(new Date()),
  timeZone: Intl.DateTimeFormat().resolvedOptions().timeZone,
})

/** Offers to set the controller's clock when it is far from this device's. */
export async function compareClocks(connection: Connection) {
  dispatch('data/dateIsUpdate', true)
  const difference = await post(connection, preferencesApi.customDateTime, clientClock())
  if (htmlSource.value === 'steering' || difference < NOTICEABLE) return

  const answer = await ask({
    title: t('Warning'),
    text: t(
      'Client time is not synchronized with the controller. Do you want to synchronize the client time with the controller?',
    ),
    type: 'warning',
    buttons: { no: t('Cancel'), yes: t('OK') },
    signal: connection.signal,
  })
  if (answer !== 'yes') return
  await post(connection, preferencesApi.setSyncTime, clientClock())
  dispatch('data/dateIsUpdate', true)
}
