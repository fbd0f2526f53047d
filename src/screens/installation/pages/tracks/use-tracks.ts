/*
 * Ties the list of recorded tracks to the record that is open, the sample on show and the
 * playback. Choosing an entry drops the held record, goes back to sample 1 and loads the new
 * record; `opened` gives nothing while the loaded name differs from the chosen one. The playback
 * is module state that can outlive the page, so watchers bring its track and sample back into
 * view. To play, the arm is first moved to the starting sample, and then playTrack takes over.
 */
import { computed, shallowRef, watch } from 'vue'
import { writeLog } from '@/host/log'
import { ask, tell } from '@/kit/ask'
import { loadable } from '@/kit/loaded'
import { mayDiscard } from '@/kit/may-discard'
import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { onOtherInstallation } from '@/link/installation/current'
import { installationRecordApi as api } from '@/shared/paths'
import { parseRecordJson2Waypoint, type Track } from '@/shared/program/track'
import { Handled } from '@/shared/waiting/handled'
import type { RecordListEntry } from '@/shared/wire/tracks'
import { dispatch, state } from '@/store'
import { t } from '@/texts'
import { demandYes } from '../../frame/demand-yes'
import { useNamedList } from '../../frame/named-list'
import { tellProgram } from '../../frame/tell-program'
import { usePage } from '../../frame/use-page'
import { endUploadWithPage, playback, playedSample, playTrack } from './playback'

async function readTrack(signal: AbortSignal, fileName: string) {
  const text = await $service(api.recordOne, 'get', { fileName }, { signal })
  try {
    const track: Track = JSON.parse(text)
    // The smaller number wins: a stated count of 30 with 25 readable points gives 25. A missing
    // count gives 0, which `play` turns away.
    const count = Math.min(track.count || 0, parseRecordJson2Waypoint(track).length)
    return { fileName, track: { ...track, count } }
  } catch (error) {
    writeLog(`选择轨迹失败: ${error}`)
    toast(t('file corruption'), 'error')
    // The toast has told the operator already, so the error is marked as handled.
    throw new Handled()
  }
}

async function done(reply: Promise<boolean | number>) {
  demandYes(await reply, t('failure'))
  toast(t('success'), 'success')
}

/** Whether a track plays, or the one that is given. The operator is told so. */
export function isHeldByPlayback(entry?: RecordListEntry) {
  // Without an entry any playback holds the operator back, as in `open`; with one, only a playback
  // of that same file does, as in `remove`.
  const isHeld = !!playback.value && (!entry || entry.fileName === playback.value.fileName)
  if (isHeld) void tell(t('This operation cannot be performed while track is running'))
  return isHeld
}

/** The tracks of the page, and the one that is chosen. Call it in `setup`. */
export function useTracks() {
  const page = usePage((signal) => $service(api.recordAll, 'get', undefined, { signal }))
  const list = useNamedList<RecordListEntry, RecordListEntry[]>(page, {
    thing: 'track',
    nameOf: ({ fileName }) => fileName,
    choosesFirst: false,
    refusesTaken: false,
    rename: ({ fileName: oldFileName }, newFileName) =>
      done($service(api.recordRenameFile, 'post', { oldFileName, newFileName })),
    // Takes the first entry alone, and `remove` below passes just one.
    remove: ([{ fileName }]) => done($service(api.recordDel, 'post', { fileName })),
  })

  const record = loadable(readTrack)
  /** The chosen one's own record, once that is read. */
  const opened = computed(() =>
    record.value?.fileName === list.chosen?.fileName ? record.value : undefined,
  )
  /** The sample that is shown, counted from 1. */
  const sample = shallowRef(1)
  watch(playedSample, (now) => (sample.value = now))

  function choose(entry?: RecordListEntry) {
    list.choose(entry)
    record.drop()
    sample.value = 1
    if (entry) void record.reload(entry.fileName)
  }
  endUploadWithPage()
  // A track that plays stays chosen; otherwise the choice is cleared.
  onOtherInstallation(() => playback.value || choose())

  /** The playback may have begun on a page that was closed since. */
  function showPlaying() {
    // For a track that is chosen already, choosing again would drop its record and set the sample
    // back to 1.
    if (!playback.value || playback.value.fileName === list.chosen?.fileName) return
    const { fileName, count } = playback.value
    choose({ fileName, fileCount: count, isBroken: false })
    // This must follow `choose`, which has just set the sample to 1.
    sample.value = playedSample.value
  }
  // The immediate run covers a page that is opened while a track plays.
  watch(playback, showPlaying, { immediate: true })

  return {
    page,
    list,
    opened,
    sample,
    choose,

    open(entry: RecordListEntry) {
      // The chosen track is loaded again only if its record failed to load.
      if (entry.isBroken || (list.isChosen(entry) && !record.failed)) return
      if (!isHeldByPlayback()) choose(entry)
    },

    /** Gives whether a track was recorded. */
    record: async () => !!(await page.teach())?.changePose,

    /** A new track can be named without. */
    proposedName: () => $service(api.recordName, 'get').catch(() => ''),

    async saveRecorded(fileName: string) {
      const { recFileData } = state.data
      if (!recFileData) return false
      const fileContent = JSON.stringify(recFileData)
      const request = () => done($service(api.recordSave, 'post', { fileName, fileContent }))
      // A save that fails leaves the recording in the store, so it can be tried again; it is
      // cleared only after success.
      if (!(await page.change(request))) return false
      dispatch('data/recFileData', null)
      await tellProgram('track')
      return true
    },
    /** False: the operator keeps it, and its name is still to come. */
    async discardRecorded() {
      const isGivenUp = await mayDiscard({
        title: t('Abandon creating trajectory'),
        text: t('Exit and discard the created trajectory?'),
        button: t('Exit'),
      })
      if (isGivenUp) dispatch('data/recFileData', null)
      return isGivenUp
    },

    async remove(entry: RecordListEntry) {
      if (isHeldByPlayback(entry)) return false
      const answer = await ask({
        owner: 'installation',
        title: t('Prompt'),
        text: t('Delete selected this track?'),
        type: 'warning',
        buttons: { no: t('Cancel'), yes: t('Ok') },
      })
      return answer === 'yes' && list.remove([entry])
    },

    async play() {
      if (!opened.value?.track.count) return
      const { fileName, track } = opened.value
      // Playing from the last sample starts over: of 25 samples, 24 stays 24, but 25 becomes 1.
      const from = (sample.value = sample.value < track.count ? sample.value : 1)
      // A playback follows the joints: the pose beside them was noted a moment apart.
      const { angles, TcpOffset } = track.points[from - 1]
      const answer = await page.teach({
        type: 'move',
        targetJointPositions: angles,
        targetTCPOffset: TcpOffset,
      })
      // playTrack expects the arm to stand at `from`, so without a completed move nothing is
      // uploaded.
      if (answer?.moveType) await playTrack(fileName, track, from)
    },
  }
}
export type Tracks = ReturnType<typeof useTracks>
