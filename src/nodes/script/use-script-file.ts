import { computed, onBeforeUnmount, shallowRef, watch } from 'vue'
import { ask, tell } from '@/kit/ask'
import { useLoaded } from '@/kit/loaded'
import { editor } from '@/program/editor'
import { markUnsavedText } from '@/program/unsaved-texts'
import { dispatch, state } from '@/store'
import type { UnsavedText } from '@/store/data/program'
import { t } from '@/texts'
import type { FileSource } from '../common/FileMenu.vue'
import { actions } from './actions'

/** What was typed outlasts the form, and a reload of the page. Another control box may have a file of that name, too. */
const isDraftOf = (id: string, path: string) => {
  const { prveSelectedBackendIp: address } = state.ipConnect
  return (one: UnsavedText) => one.id === id && one.path === path && one.address === address
}
const draftOf = (id: string, path: string) =>
  state.data.unsavedTexts.find(isDraftOf(id, path))?.text

/** Without a text there is no draft any more. */
function setDraft(id: string, path: string, text?: string) {
  const { prveSelectedBackendIp: address } = state.ipConnect
  const isOld = isDraftOf(id, path)
  const others = state.data.unsavedTexts.filter((one) => !isOld(one))
  const now = text === undefined ? others : [...others, { address, id, path, text }]
  dispatch('data/unsavedTexts', now)
}

/** The file of a Script node: its text, and what the operator does with it. */
export function useScriptFile(id: string, path: () => string) {
  const file = useLoaded(async () => (path() ? actions().read(id, path()) : undefined), path)
  const saved = computed(() => (file.failed ? undefined : file.value))

  const draft = computed(() => draftOf(id, path()))
  const text = computed(() => draft.value ?? saved.value?.text ?? '')
  const isUnsaved = computed(() => draft.value !== undefined)
  const isSaving = shallowRef(false)

  // A document asks before another node is selected, and takes the flag back when the operator leaves all the same.
  const holder = editor()
  const mark = (isSo: boolean) => {
    holder.formIsUnsaved = isSo
    markUnsavedText(id, isSo)
  }
  watch(isUnsaved, mark, { immediate: true })
  onBeforeUnmount(() => {
    const isGivenUp = holder.traits.side === 'document' && !holder.formIsUnsaved
    if (!isGivenUp) return
    setDraft(id, path())
    markUnsavedText(id, false)
  })

  function type(typed: string) {
    // The keyboard has its own line ends.
    const isAsSaved = typed === saved.value?.text.replaceAll('\r\n', '\n')
    setDraft(id, path(), isAsSaved ? undefined : typed)
  }

  async function save() {
    if (!isUnsaved.value) return
    const from = path()
    isSaving.value = true
    try {
      await actions().save(id, from, text.value)
      await file.reload()
      setDraft(id, from)
    } finally {
      isSaving.value = false
    }
  }

  async function mayDrop() {
    if (!isUnsaved.value) return true
    const answer = await ask({
      owner: 'program',
      title: t('Prompt'),
      type: 'warning',
      text: t(
        'Some content has not been saved. Exiting will lose data. Are you sure you want to quit?',
      ),
      buttons: { cancel: t('CANCEL'), ok: t('OK') },
    })
    return answer === 'ok'
  }

  /** False: the operator keeps what he has typed. */
  async function giveUp() {
    if (await mayDrop()) setDraft(id, path())
    return !isUnsaved.value
  }

  async function open(source: FileSource) {
    if (!(await giveUp())) return
    const result = await actions().open(id, source)
    if (result === 'opened') await file.reload()
    if (result !== 'generated') return
    const text = t('Scripts generated automatically by the project cannot be loaded!')
    const isRead = await tell(text, { title: t('Tips'), type: 'error', owner: 'program' })
    if (isRead && source === 'box') await open(source)
  }

  async function saveAs() {
    const from = path()
    if (!(await actions().saveAs(id, text.value))) return
    setDraft(id, from)
    await file.reload()
  }

  return { saved, text, isUnsaved, isSaving, type, save, giveUp, open, saveAs }
}
