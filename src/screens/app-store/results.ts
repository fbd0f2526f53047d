/*
 * Tells the operator how an installation ended, once the store has pushed its result. Success
 * gives a notice; a failure gives a toast at once, then a dialog after `untilShown`.
 */
import { ask } from '@/kit/ask'
import { openDialog } from '@/kit/dialogs/open'
import { notify } from '@/kit/notify'
import { toast } from '@/kit/toast'
import { formatDate } from '@/shared/formats/times'
import type { Pushes } from '@/shared/wire/app-store'
import { t } from '@/texts'
import { carryOut } from './actions'
import { appStoreCodeText } from './code-text'
import InstallFailDialog from './InstallFailDialog.vue'
import { UPDATABLE } from './menus'
import type { StoreSession } from './session'
import { untilShown } from './waiting'

type Result = Pushes['3']['value']

const FILE_LINK_ERROR = 10010
const NOTICE_TIME = 5000 // ms

/** Tells the end of an installation, on whichever screen the operator is. */
export const tellResult = (store: StoreSession, result: Result) =>
  result.status === 200 ? tellSuccess(store, result) : tellFailure(store, result)

function tellSuccess({ view }: StoreSession, { appName }: Result) {
  // The updated plug-in may leave this section at the next reload, so the drawer is closed first.
  if (view.section === UPDATABLE) view.chosen = undefined
  const text = `${appName} ${t('app.Installation Complete')}`
  const detail = formatDate(new Date(), 'yyyy-MM-dd HH:mm')
  notify({ title: t('app.App Store'), text, detail }, NOTICE_TIME)
}

async function tellFailure(store: StoreSession, { appName: name, version, status, log }: Result) {
  const { signal, state, view } = store
  // The code's own text comes first, then the pushed log. An empty log gives the general text.
  const reason = appStoreCodeText(status, signal) ?? (log || t('app.Installation failed'))
  // The list holds only the open section's rows, so the plug-in may be missing from it.
  const app = store.appNamed(name) ?? { name }
  toast(reason, 'error')
  view.chosen = state.log = undefined
  // Done before the first await: the session reloads right after this call and would otherwise
  // read the versions again.
  store.closeVersions()

  await untilShown(store)
  if (status === FILE_LINK_ERROR) {
    const info = { name, version, icon: app.icon, reason }
    if (await openDialog(InstallFailDialog, info, { signal }))
      await carryOut(store, 'installationLog', app)
    return
  }
  await ask({
    title: t('app.Download failed'),
    text: t('app.Please check network connection and try again'),
    type: 'error',
    buttons: { close: t('Close') },
    signal,
  })
}
