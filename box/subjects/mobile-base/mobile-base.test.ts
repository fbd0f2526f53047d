import { afterAll, expect, test } from 'vitest'
import { pointsOfPath, distanceBetween } from '@/plugins/mobile-base/curves'
import { freeAddress } from '@test/helpers/address'
import { startBox } from '../../box'
import { PATHS, STATIONS } from './hall'

const box = await startBox({ address: await freeAddress(), pace: 50 })
afterAll(box.stop)

test('every path of the map can be driven, forward and backward', async () => {
  const { signal } = new AbortController()
  const poseOf = (id: string) => STATIONS.find((one) => one.id === id)!.pose
  for (const [i, path] of PATHS.entries()) {
    const [start, end] = [poseOf(path.startStationId), poseOf(path.endStationId)]
    box.vehicle.pose = box.vehicle.truePose = start
    const points = pointsOfPath(path, start, end)
    const way = { points, speed: 1.5, turnSpeed: 0.8, isBackward: i % 2 > 0, finalYaw: end.yaw }
    await box.base.drive({ task: 1, signal, over: signal }, path.id, way)
    expect(distanceBetween(box.vehicle.truePose, end), path.id).toBeLessThan(0.02)
  }
})
