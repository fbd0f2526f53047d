/*
 * Reads the robot's kinematic parameters twice at once, nominal and calibrated, and puts
 * calibrated minus nominal for each joint in the store, where the arm's look picks it up.
 */
import { getRobotProxy } from '@/link/sdk/sdk'
import { dispatch } from '@/store'

/** Learns how far the arm differs from its drawing. */
export async function readDifferences() {
  const config = () => getRobotProxy().getRobotConfig()
  const [nominal, calibrated] = await Promise.all([
    config().getKinematicsParam(false),
    config().getKinematicsParam(true),
  ])
  const difference = (name: 'theta' | 'd' | 'a' | 'alpha', joint: number) =>
    calibrated[name][joint] - nominal[name][joint]
  // The nominal a decides how many joints there are; 0.4 against a calibrated 0.401 gives 0.001.
  const differences = nominal.a.map((_, joint) => ({
    theta: difference('theta', joint),
    d: difference('d', joint),
    a: difference('a', joint),
    alpha: difference('alpha', joint),
  }))
  dispatch('data/dhParam3D', differences)
}
