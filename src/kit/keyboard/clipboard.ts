/*
 * Copies from an entry and fetches text to paste, through the host's clipboard over the bridge or
 * through the browser's own. Which of the two is used is settled once, when the module loads. A
 * read that fails or is refused ends as an empty string in both, so who pastes has no rejection to
 * handle. Only the browser's variant tells people how a copy went.
 */
import { JsBridge } from '@/host/bridge'
import { JsBridgeMethods } from '@/host/methods'
import { t } from '@/texts'
import { toast } from '../toast'
import type { Entry } from './edit'

interface Clipboard {
  copy(entry: Entry): void
  /** Nothing when there is nothing, or when nobody answers. */
  paste(): Promise<string>
}

const hostClipboard: Clipboard = {
  copy({ text, from, to }) {
    // Only the selected part goes to the host, so a bare caret sends an empty string. The
    // browser's variant takes the whole text instead.
    void JsBridgeMethods.copyClipboard({ clipboardText: text.slice(from, to) })
  },
  async paste() {
    const reply = await JsBridgeMethods.pasteClipboard().catch(() => undefined)
    return reply?.clipboardText ?? ''
  },
}

const browserClipboard: Clipboard = {
  copy({ text }) {
    if (text && writeText(text)) toast(t('Copy successfully'), 'success')
    else toast(t('Copy failed, the content cannot be empty.'), 'error')
  },
  async paste() {
    // Only a page that came over HTTPS may read it.
    if (navigator.clipboard) return navigator.clipboard.readText().catch(() => '')
    const advice = t(
      'Your browser does not support auto-paste, please use Ctrl + V to paste manually.',
    )
    toast(advice, 'error')
    return ''
  },
}

/** Works over plain HTTP too, where `navigator.clipboard` is missing. */
function writeText(text: string) {
  const write = (event: ClipboardEvent) => {
    event.clipboardData!.setData('text/plain', text)
    // Without this the browser would copy the page's own selection and ignore the data that was
    // just set.
    event.preventDefault()
  }
  document.addEventListener('copy', write, { once: true })
  return document.execCommand('copy')
}

export const clipboard = JsBridge.isPresent ? hostClipboard : browserClipboard
