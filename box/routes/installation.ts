/*
 * Serves the installation in two versions: the data as edited, and the safety settings in force,
 * which the `ssb` paths read. Small getters fetch either one while a request is answered, so a
 * reply shows the state of that moment. Safety settings take the way through
 * `installation.apply()`, whereas a payload is written straight to the arm.
 */
import { builtInActions, type ActionTable } from '@/shared/robot/io-actions'
import type { PayloadEntry } from '@/shared/wire/payloads'
import { armConfiguration } from '../controller/arm-configuration'
import type { Box } from '../box'
import { factorySafety, limitPresets, limitRange } from '../backend/factory-installation'
import type { Routes } from '../doors/http'

/**
 * An entry whose value is no string is dropped, so `{ 3: 'Stop', Stop: 3 }` would yield the single
 * entry with `actionNum` 3 and `actionName` "Stop". Object keys are texts, hence the `Number`.
 */
const actions = (table: ActionTable) =>
  Object.entries(table)
    .filter(([, name]) => typeof name === 'string')
    .map(([number, name]) => ({ actionNum: Number(number), actionName: String(name) }))

/**
 * `zero` below takes its length from `q_home`, so both poses have the same number of joints.
 */
const { q_home, q_package } = armConfiguration.Geometry

/** The installation as it is edited, and what the controller enforces of it. */
export default function installationRoutes({ installation, arm, log }: Box): Routes {
  // Functions instead of values: if the object behind them is replaced, the next request sees the
  // new one and not a stale reference.
  const now = () => installation.data
  const edited = () => installation.data.safety
  const inForce = () => installation.inForce
  // Both are handed to `map` bare, so they must work without `this`, and they get the index as a
  // second argument.
  const { plane, obstacle } = installation

  return {
    'GET /api/installation/general/tcp/all': () => now().tcps,
    'GET /api/installation/general/features/all': ({ hasDefined }) =>
      now().features.filter((feature) => feature.hasDefined || hasDefined !== 'true'),
    'GET /api/installation/general/features/getByName': ({ name }) =>
      now().features.find((feature) => feature.name === name) ?? null,
    'GET /api/installation/general/home': () => ({
      homeJoints: now().home,
      defaultJoints: q_home,
      package: q_package,
      zero: q_home.map(() => 0),
    }),
    'GET /api/installation/general/startup': () => now().startup,
    'GET /api/installation/general/startup/v2': () => ({ needAppStartup: false }),
    'GET /api/installation/general/external-axis/query-all': () => now().axisGroups,
    'GET /api/installation/general/gripper/query-all': () => [],
    'GET /api/installation/general/toolIo/rs485-sensor-list': () => [],
    'GET /api/installation/general/toolIo/rs485-sensor-setting': () => ({ isActivate: false }),
    'GET /api/installation/general/toolIo/embedded-ft-sensor-info': () => ({
      range: arm.forceSensor ? Array(6).fill(100) : [],
    }),

    'GET /api/installation/general/payload/all': () => now().payloads,
    'GET /api/installation/general/payload/now'() {
      // The arm is given no name with its payload, so the name is found by comparing the mass and
      // each axis of `cog` exactly. Of two equal entries the first wins; without a match the name
      // is undefined.
      const { mass, cog } = arm.payload
      const isOn = (payload: PayloadEntry) =>
        payload.mass === mass && payload.cog.every((value, axis) => value === cog[axis])
      return { name: now().payloads.find(isOn)?.name, mass, cog }
    },
    'PATCH /api/installation/general/payload/apply'({ mass, cog, aom, inertiaMatrix }) {
      // The negation also turns away a missing mass and NaN, for which `mass < 0` would be false
      // too. Zero is accepted.
      if (!(mass >= 0)) return false
      arm.payload = { mass, cog, aom, inertia: inertiaMatrix }
      log.add('INFO', 'Payload: {} kg', [String(mass)])
      return true
    },

    'GET /api/installation/general/io/action-list': () => ({
      inputActions: actions(builtInActions.inputActions),
      outputActions: actions(builtInActions.outputActions),
      safetyInputActions: actions(builtInActions.safetyInputActions),
      safetyOutputActions: actions(builtInActions.safetyOutputActions),
    }),

    'GET /api/installation/safety/io/list': () => edited().io,
    'GET /api/installation/safety/joint-limits': () => edited().jointLimits,
    'GET /api/installation/safety/robot-limits': () => ({
      limitRange,
      factoryPreset: limitPresets,
      current: edited().robotLimits,
    }),
    'GET /api/installation/safety/safety-home': () => ({ safetyHome: edited().safetyHome }),
    'GET /api/installation/safety/safety-plane/all': () => edited().planes.map(plane),
    'GET /api/installation/safety/obstacle-marker/all': () => edited().obstacles.map(obstacle),
    'GET /api/installation/safety/tool-position/get-all': () => edited().toolPositions,

    'GET /api/installation/safety/io/ssb': () => inForce().io,
    'GET /api/installation/safety/joint-limits/ssb/position': () => inForce().jointLimits,
    'GET /api/installation/safety/joint-limits/ssb/speed': () => inForce().jointLimits,
    'GET /api/installation/safety/robot-limits/ssb': () => inForce().robotLimits,
    'GET /api/installation/safety/safety-home/ssb': () => ({ safetyHome: inForce().safetyHome }),
    'GET /api/installation/safety/safety-plane/ssb': () => inForce().planes.map(plane),
    'GET /api/installation/safety/obstacle-marker/ssb': () => inForce().obstacles.map(obstacle),
    'GET /api/installation/safety/tool-position/ssb': () => inForce().toolPositions,

    'POST /api/installation/safety/check-crc': ({ fileName, path = '/' }) =>
      installation.enforces(fileName, path),
    'PUT /api/installation/safety/apply'() {
      installation.apply()
      log.add('INFO', 'Safety settings applied')
      return true
    },
    'GET /api/installation/safety/verify-data-available': () => ({
      jointLimit: edited().jointLimits.normalMin.length !== arm.joints.length,
      robotLimit: false,
    }),
    'POST /api/installation/safety/make-data-available'() {
      // Spreading the edited settings keeps planes, obstacles and the other safety settings; only
      // the joint limits are replaced. The check above reports `jointLimit` as true when the
      // number of limits differs from that of the arm's joints.
      installation.set({ safety: { ...edited(), jointLimits: factorySafety.jointLimits } })
      return true
    },
  }
}
