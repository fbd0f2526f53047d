import { getRobotProxy } from '@/link/sdk/sdk'
import { dispatch } from '@/store'

/** Learns how far the arm differs from its drawing, and gives the gravity that it feels. */
export async function readMounting() {
  const config = () => getRobotProxy().getRobotConfig()
  const [nominal, calibrated, gravity] = await Promise.all([
    config().getKinematicsParam(false),
    config().getKinematicsParam(true),
    config().getGravity(),
  ])
  const difference = (name: 'theta' | 'd' | 'a' | 'alpha', joint: number) =>
    calibrated[name][joint] - nominal[name][joint]
  const differences = nominal.a.map((_, joint) => ({
    theta: difference('theta', joint),
    d: difference('d', joint),
    a: difference('a', joint),
    alpha: difference('alpha', joint),
  }))
  dispatch('data/dhParam3D', differences)
  return gravity
}

/** Against gravity. An arm that hasn't told all of it has no such direction yet. */
export function upFrom([x, y, z]: readonly number[]) {
  const strength = Math.hypot(x, y, z)
  return strength > 0 ? [x, y, z].map((value) => -value / strength || 0) : undefined
}
