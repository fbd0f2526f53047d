import { fetchFromBox } from '@/link/api/http'
import { mmVisionApi } from '@/shared/paths'
import { state } from '@/store'

const KEPT = 'cameraImg'
const KEPT_FROM = 'cameraImgFrom' // the address of its control box
const PATIENCE = 10_000 // ms

/** As a data address. Empty when the box has none; rejects when it can't be reached. */
export async function fetchPicture(signal: AbortSignal) {
  const response = await fetchFromBox({
    ip: state.ipConnect.backendIP,
    path: mmVisionApi.getmechImg,
    method: 'get',
    headers: { 'content-type': 'application/octet-stream' },
    timeout: PATIENCE,
    signal,
  })
  if (!response.ok) throw new Error(`No picture: ${response.status}`)
  const bytes = new Uint8Array(await response.arrayBuffer())
  const isRefusal = bytes[0] === 0x7b // "{": it comes with status 200 too
  return bytes.length && !isRefusal ? addressOf(new Blob([bytes], { type: 'image/jpeg' })) : ''
}

const addressOf = (picture: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.addEventListener('load', () => resolve(reader.result as string))
    reader.addEventListener('error', () => reject(reader.error))
    reader.readAsDataURL(picture)
  })

/** The last one outlives the page, but another control box has another camera. */
export function keptPicture(): string {
  const { backendIP } = state.ipConnect
  const isOurs = (sessionStorage.getItem(KEPT_FROM) ?? backendIP) === backendIP
  return isOurs ? JSON.parse(sessionStorage.getItem(KEPT) || '""') : ''
}

export function keepPicture(picture: string) {
  try {
    sessionStorage.setItem(KEPT_FROM, state.ipConnect.backendIP)
    sessionStorage.setItem(KEPT, JSON.stringify(picture))
  } catch {
    sessionStorage.removeItem(KEPT) // too large; an older one must not pass for the last
  }
}
