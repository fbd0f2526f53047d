/*
 * Starts and stops the sensor recording, whose state is in the store and so outlasts the page.
 */
import { computed, onBeforeUnmount } from 'vue'
import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { installationToolIoApi as api } from '@/shared/paths'
import { dispatch, state } from '@/store'
import { t } from '@/texts'

/** The backend records, and goes on when the page is closed. */
export function useRecording() {
  const isRecording = computed(() => state.data.sensorRecordingStatus)

  async function record(isOn: boolean) {
    // The state changes before the backend answers, so the view follows at once.
    dispatch('data/sensorRecordingStatus', isOn)
    try {
      const reply = await $service(isOn ? api.startRecord : api.stopRecord, 'post')
      // An empty reply isn't an error, but doesn't mark the installation as changed.
      if (reply) dispatch('data/installationDataIsChange', true)
    } catch (error) {
      // A failed request puts the former state back, and the caller still gets the error.
      dispatch('data/sensorRecordingStatus', !isOn)
      throw error
    }
  }

  onBeforeUnmount(() => {
    if (isRecording.value) toast(t('Recording in background...'), 'warning')
  })
  return { isRecording, record }
}
