import { shallowRef } from 'vue'
import { toast } from '@/kit/toast'
import { pause } from '@/shared/waiting/pause'
import { t } from '@/texts'
import type { StoreSession } from './session'

const LONGEST = 180_000 // ms

/** The store's upgrade of itself, as far as the page knows of it. */
export class Upgrade {
  readonly isRunning = shallowRef(false)

  constructor(private store: StoreSession) {}

  /** A store that doesn't answer is neither ready nor known to upgrade. */
  async checkReady() {
    const reply = await this.store.ask('GET /sysConfig/getUploadStatus').catch(() => undefined)
    this.isRunning.value = !!reply && !reply.data
    return !!reply?.data
  }

  /** The store has taken a package. Its channel tells the end, so there must be one. */
  async begin() {
    const { store } = this
    this.isRunning.value = true
    if (store.channel?.isOpen) return
    store.listen()
    await pause(LONGEST, store.signal)
    if (!this.isRunning.value || store.channel!.isOpen) return
    toast(t('app.Network error Please contact technical support'), 'error')
    this.isRunning.value = false
  }

  /** A message without a state leaves the end open: then it is taken to come in time. */
  async hear(upgrade: number | undefined) {
    if (upgrade === undefined) await pause(LONGEST, this.store.signal)
    if (upgrade === 0 || (upgrade === undefined && this.isRunning.value)) await this.end()
  }

  /**
   * The end may have been pushed while the channel was closed, and the first request may go out on a connection that has
   * died in that gap. A hidden screen looks when it is shown.
   */
  async lookForEnd() {
    if (!this.store.view.isShown) return
    const ask = () => this.store.ask('GET /sysConfig/getUploadStatus').catch(() => undefined)
    const reply = (await ask()) ?? (await ask())
    if (reply?.data && this.isRunning.value) await this.end()
  }

  private async end() {
    const { config, view } = this.store
    this.isRunning.value = false
    await config.reload()
    this.store.signal.throwIfAborted()
    if (config.failed) toast(t('app.Self upgrade failed please contact the administrator'), 'error')
    if (view.menu !== 'maintenance') await this.store.reload()
  }
}
