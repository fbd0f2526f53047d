import { watch } from 'vue'
import { fetchAhead } from '@/kit/fetch-ahead'
import { askWhatIsOpen } from '@/program/what-is-open'
import { state } from '@/store'
import { on } from '@/store/bus'
import { t } from '@/texts'

fetchAhead(() => import('./from-device')) // with all that opens and saves files, also for Home

/**
 * The box has another program open than the document that the operator keeps. Once his own is saved or dropped he sees
 * that one. The program may be running, so the question leaves Pause and Stop in reach.
 */
async function offerOther() {
  const { saveProgramAs, saveUnsaved } = await import('./open-and-save')
  const reason = t("The control box has opened '%1'.", `${state.data.otherProgram}.pro`)
  const life = new AbortController() // by Save and Play the box opens his document again
  watch(
    () => state.data.otherProgram,
    () => life.abort(),
    { once: true },
  )
  const look = { reason, isModal: false, order: 'replace', signal: life.signal } as const
  if (await saveUnsaved('program', () => saveProgramAs(true), look)) askWhatIsOpen('drop')
}

export const serveOtherProgram = () => on('otherProgramOpen', offerOther)
