import { chooseFile } from '@/files/choose-file'
import { tell } from '@/kit/ask'
import { toast } from '@/kit/toast'
import { t } from '@/texts'
import type { StoreSession } from './session'
import { failureOf, showErrorBox, untilShown, whileWaiting } from './waiting'

/** Nothing if the operator picks no file. */
async function upload(
  store: StoreSession,
  service: 'POST /app/uploadApp' | 'POST /sysConfig/uploadRobot',
) {
  const file = await chooseFile()
  if (!file) return undefined
  const form = new FormData()
  form.append('file', file)
  form.append('name', file.name.split('.')[0])
  const failure = await whileWaiting(t('app.Uploading'), failureOf(store.ask(service, form)))
  return { name: file.name, failure }
}

export async function installFromTablet(store: StoreSession) {
  const sent = await upload(store, 'POST /app/uploadApp')
  if (!sent) return
  const { name, failure } = sent
  if (failure && !failure.reason) {
    await untilShown(store)
    const look = { title: t('app.Manual installation failed'), button: t('Confirm') }
    return void tell(t('app.Request failed Please check your network and try again'), look)
  }
  if (failure?.reason) void showErrorBox(store, failure.reason)
  else toast(`${name} ${t('app.Installing App')}`, 'success')
  await store.reload()
}

export async function upgradeStore(store: StoreSession) {
  const sent = await upload(store, 'POST /sysConfig/uploadRobot')
  if (!sent || sent.failure) return
  toast(`${sent.name} ${t('app.Updating')}`, 'success')
  await store.upgrade.begin()
}
