/*
 * Gives two figures for the mobile base: how smoothly its map follows a pinch when it is crowded,
 * and how many of its script files are loaded where there is no base. For the first, the box's
 * routes are replaced before the monitor is opened, so the page gets the large map from the start.
 * For the second, the page's own list of fetched resources is searched for texts of the base's
 * screens.
 */
import type { AgvMap } from '@/shared/wire/mobile-base'
import { openPage } from '@test/helpers/browser'
import { openSection } from '@test/helpers/installation'
import { openBasePage, openMonitor } from '@test/helpers/mobile-base'
import { GRID, PATHS, STATIONS } from '../../box/subjects/mobile-base/hall'
import { pictureOfHall } from '../../box/subjects/mobile-base/picture'

const DURATION = 5000 // ms

/** 200 stations, and 400 paths that take their shapes and directions from the hall's. */
function crowdedMap(): AgvMap {
  // Fills rows of 20, one metre apart: station 25 stands at x 5, y 1.
  const placeOf = (i: number) => ({ x: i % 20, y: Math.floor(i / 20) % 10 })
  const stations = Array.from({ length: 200 }, (_, i) => ({
    ...STATIONS[i % STATIONS.length],
    id: `${i}`,
    nickname: `LM${i}`,
    pose: { ...placeOf(i), yaw: i },
  }))
  const paths = Array.from({ length: 400 }, (_, i) => {
    const like = PATHS[i % PATHS.length]
    // Two paths start at each station. The odd one leads to the next row, or back from the last:
    // 30 to 50, but 185 to 165. The even one joins neighbours in a row, as ^ 1 swaps 6 and 7.
    const start = i >> 1
    const end = i % 2 ? (start < 180 ? start + 20 : start - 20) : start ^ 1
    const { x, y } = placeOf(start)
    // Keeps as many control points as the copied path has, since its shape needs that number, but
    // lays them near the new start: the first is 0.2 to the side and 0.4 up.
    const controlPoints = like.controlPoints!.map((_, n) => ({ x: x + 0.2 * (n + 1), y: y + 0.4 }))
    return { ...like, startStationId: `${start}`, endStationId: `${end}`, controlPoints }
  })
  return { ...GRID, data: pictureOfHall(), stations, paths }
}

/** Frames a second while two fingers move and pinch at every frame, between the whole map and twice its size. */
const pinch = `new Promise((done) => {
  const surface = document.querySelector('.map-view .surface')
  surface.setPointerCapture = () => {}
  const touch = (type, time) => [1, -1].forEach((side) => surface.dispatchEvent(new PointerEvent(type, {
    pointerId: 10 + side,
    clientX: 680 + 80 * Math.sin(time / 300) + side * (150 - 50 * Math.cos(time / 400)),
    clientY: 460 + 60 * Math.sin(time / 500),
  })))
  touch('pointerdown', 0)
  const start = performance.now()
  let frames = 0
  requestAnimationFrame(function frame() {
    const time = performance.now() - start
    touch('pointermove', time)
    frames++
    time < ${DURATION} ? requestAnimationFrame(frame) : done(1000 * frames / time)
  })
})`

async function framesASecond() {
  const open = await openBasePage()
  const { agvDashboard, agvMap } = open.box.ports
  agvDashboard.routes!['POST /api/map/base64map'] = crowdedMap
  // The scan has 1000 points on an ellipse around (9, 5), drawn on top of the stations and paths.
  agvMap.routes!['GET /api/agv/laser-point'] = () =>
    Array.from({ length: 1000 }, (_, i) => ({ x: 9 + 10 * Math.cos(i), y: 5 + 6 * Math.sin(i) }))
  await openMonitor(open)
  // The string is run in the page, and its promise gives the rate after five seconds: 300 frames
  // in 5000 ms make 60. The page and box are closed even if it fails.
  return open.page.evaluate<number>(pinch).finally(open.close)
}

/** The files with the base's page or its texts that a box without a base has fetched, on the screens that list plug-ins. */
async function filesWithoutBase() {
  const open = await openPage({ interfaceVersion: '1.32.0' })
  await open.page.getByRole('button', { name: 'Program', exact: true }).tap()
  await openSection(open, 'General')
  await open.page.waitForTimeout(3000) // some files are fetched ahead
  const urls = await open.page.evaluate(() =>
    performance.getEntriesByType('resource').map(({ name }) => name),
  )
  // The resource list has only addresses, so each script is fetched again to read its text.
  const files = await Promise.all(
    urls.filter((url) => url.endsWith('.js')).map(async (url) => (await fetch(url)).text()),
  )
  await open.close()
  // These words mark a script as one of the base's. If they change in the interface, they have to
  // change here too, or the count drops to 0 unnoticed.
  return files.filter((text) => /Slowdown Area|Wheel spacing|Secondary Alignment/.test(text)).length
}

export default async function map() {
  return [
    { name: 'map-fps', value: await framesASecond(), unit: 'fps' },
    { name: 'base-files-unasked', value: await filesWithoutBase(), unit: 'files' },
  ]
}
