import { logApi, logDownloadApi } from '@/shared/paths'
import { state } from '@/store'
import { queryString } from '../api/http'
import { saveFile } from './save-file'
import { $service } from '../api/service'
import { followWork } from '../api/work'

/** Waits until the backend has packed an archive, and gives whether it could; `hear` is told the percentage. */
export const untilPacked = (name: string, hear: (percent: number) => void, signal?: AbortSignal) =>
  followWork(async () => {
    const ask = $service(logApi.getProcess, 'get', { name }, { signal })
    const { percent } = await ask
    if (percent >= 0) hear(percent)
    return percent
  }, signal)

/** Brings an archive to this device. */
export const saveArchive = (name: string) =>
  saveFile({
    name,
    url: state.ipConnect.reqUrl + logDownloadApi.downloadZip + queryString({ name }),
  })
