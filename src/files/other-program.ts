import { watch } from 'vue'
import { isAtRest, isLeftToOthers, mayLendPoses } from '@/program/may-edit'
import { askWhatIsOpen } from '@/program/what-is-open'
import { state } from '@/store'
import { on } from '@/store/bus'
import { t } from '@/texts'

/**
 * The box has another program open than the document that the operator keeps. Once his own is saved or dropped he sees
 * that one. The program may be running, so the question leaves Pause and Stop in reach.
 */
async function offerOther() {
  const { saveProgramAs, saveUnsaved } = await import('./open-and-save')
  const reason = [
    t("The control box has opened '%1'.", `${state.data.otherProgram}.pro`),
    t('Until your program is saved, it can be neither edited nor run.'),
  ].join('\n')
  const life = new AbortController() // by Save and Play the box opens his document again
  watch(
    () => state.data.otherProgram,
    () => life.abort(),
    { once: true },
  )
  const look = { reason, isModal: false, order: 'replace', signal: life.signal } as const
  const save = async () => mayLendPoses() && saveProgramAs(true)
  if (await saveUnsaved('program', save, look)) askWhatIsOpen('drop')
}

export function serveOtherProgram() {
  on('otherProgramOpen', offerOther)
  // He may have wanted to save it before, or the other mode has closed the question.
  watch(isLeftToOthers, (isLeft) => isLeft || isAtRest())
}
