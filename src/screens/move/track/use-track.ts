/*
 * Records the arm's joints and tool pose into a track while the operator moves it, then hands the
 * track to the store. `start` fetches the kinematics and begins listening, each report of
 * `actual_q` adds a point, and `finish` or `cancel` ends the recording and closes the screen.
 * `count` mirrors the number of points and also decides whether leaving needs a question. All ways
 * out go through `drop`, which ends the listeners and clears the track.
 */
import { shallowRef, watch } from 'vue'
import { onBeforeRouteLeave } from 'vue-router'
import { tell } from '@/kit/ask'
import { mayDiscard } from '@/kit/may-discard'
import { useScope } from '@/kit/scope'
import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { wantedTool } from '@/link/installation/active-tool'
import { getRobotProxy } from '@/link/sdk/sdk'
import { listen } from '@/link/sdk/topics'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { versionApi } from '@/shared/paths'
import { TRACK_INTERVAL, trackTime, type Track } from '@/shared/program/track'
import type { Joints } from '@/shared/wire/robot'
import { dispatch, state } from '@/store'
import { t } from '@/texts'
import { close } from '../finish'

/**
 * 21 samples have 20 gaps between them, so a recording of 20 samples is still refused.
 */
const SHORTEST = 21 // samples: two seconds

/** Records where the arm is moved, for the trajectory files. Whoever leaves the screen drops it, and is asked before. */
export function useTrack() {
  const scope = useScope()
  const count = shallowRef(0)
  const isOn = shallowRef(false)
  let track: Track | undefined
  let version = ''
  // Does nothing until a recording has begun, so that `drop` can be called at any time.
  let stop = () => {}

  function drop() {
    stop()
    track = undefined
    count.value = 0
    isOn.value = false
  }

  /** The track would jump over what nobody heard of. */
  function breakOff() {
    drop()
    toast(t('The connection to the robot was lost. Record the track again.'), 'error', 5000)
  }

  scope.own(() => {
    dispatch('data/disabledMenu', ['Dashboard', 'I/O', 'Installation', 'Program'])
    $service(versionApi.versions, 'get').then(
      ({ zolm }) => {
        version = zolm
        // The answer may come after `start` has already copied the empty version into the track.
        if (track) track.version = zolm
      },
      () => {}, // a track does without
    )
    return drop
  })

  // With no samples there is nothing to lose, so nobody is asked.
  const mayLeave = async () =>
    !count.value ||
    mayDiscard({
      owner: 'editing',
      title: t('Abandon creating trajectory'),
      text: t('Exit and discard the created trajectory?'),
      button: t('Exit'),
    })
  // A notice may lead to the settings. In linkage mode nobody may stay here.
  onBeforeRouteLeave(() => state.data.isLinkMode || mayLeave())

  /** Every delivery counts: a rest of the arm is part of the track. */
  function sample(joints: Joints) {
    // The track is there: `start` sets it before listening, and `drop` stops listening before it
    // clears it.
    track!.points.push({
      TcpOffset: [...(wantedTool.value ?? NO_OFFSET)],
      angles: joints,
      pose: [...state.data.CURRENT_TCP_POSE],
    })
    count.value = track!.points.length
  }

  return {
    count,
    isOn,

    async start() {
      const kinematics = await getRobotProxy()
        .getRobotConfig()
        .getKinematicsParam(true)
        .catch(() => undefined)
      // Comes before `drop`, so a failed start leaves an earlier recording as it was.
      if (!kinematics) return toast(t('Record file creation failed (code: %1)', 9301), 'error')
      // Ends the listeners of an earlier recording; otherwise two of them would add each sample
      // twice to the new track.
      drop()
      track = {
        dh: { ...kinematics, jointCheckSum: '', status: 'NOT_INITIALIZED', validChecksum: false },
        interval: TRACK_INTERVAL,
        points: [],
        time: trackTime(Date.now()),
        version,
        count: 0,
      }
      isOn.value = true
      stop = scope.own(() => {
        // The watcher isn't immediate: only a change of the connection state during the recording
        // breaks it off.
        const stops = [
          listen('actual_q', sample),
          watch(() => state.ipConnect.controlWsRes, breakOff),
        ]
        return () => stops.forEach((end) => end())
      })
    },

    async finish() {
      // Returns without `drop`, so the recording goes on and can be finished later.
      if (count.value < SHORTEST) {
        const text = t('Track recording time must be greater than 2s.')
        return tell(text, { title: t('Warning'), type: 'error' })
      }
      // Has to come before `drop`, which clears both the track and the count. The real count
      // replaces the 0 set in `start`.
      dispatch('data/recFileData', { ...track!, count: count.value })
      // With the count back at 0, the route guard doesn't ask about a track that was just handed
      // over.
      drop()
      await close('confirm')
    },

    async cancel() {
      if (!(await mayLeave())) return
      drop()
      await close('cancel')
    },
  }
}
