import { watch } from 'vue'
import { mayReopen } from '@/program/reopen'
import { askWhatIsOpen } from '@/program/what-is-open'
import { state } from '@/store'
import { t } from '@/texts'
import { saveProgramAs, saveUnsaved } from './open-and-save'

/**
 * The operator goes on with his program once it is saved. If he drops it he sees the one that the box has open. That may
 * be running, so the question leaves Pause and Stop in reach.
 */
export async function offerOther() {
  const reason = [
    t("The control box has opened '%1'.", `${state.data.otherProgram}.pro`),
    t('While it is open, your program can be neither edited nor run.'),
  ].join('\n')
  const life = new AbortController() // by Save the box opens his document again
  watch(
    () => state.data.otherProgram,
    () => life.abort(),
    { once: true },
  )
  const look = { reason, isModal: false, order: 'replace', signal: life.signal } as const
  const save = async () => mayReopen() && saveProgramAs()
  if ((await saveUnsaved('program', save, look)) && state.data.otherProgram) askWhatIsOpen('drop')
}
