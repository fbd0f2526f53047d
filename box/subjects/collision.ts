/*
 * Stores the collision settings, puts their level into force on the arm and decides whether a
 * simulated knock stops it. Storing and enforcing are separate steps: `setCollision` writes the
 * data, and the arm's level follows when the setting is applied or the installation replaced. The
 * interface version decides whether the data lies in the safety part or directly in the
 * installation, and reading and writing must agree on that.
 */
import { gates } from '@/shared/versions/gates'
import { checkVersion } from '@/shared/versions/versions'
import { COLLISION_LEVELS, type CollisionSetting } from '@/shared/wire/collision'
import type { Box } from '../box'
import { Refusal } from '../doors/refusal'
import { subject } from '../subject'

declare module '../subject' {
  interface InstallationData {
    collision: CollisionSetting
  }
  interface Safety {
    /** Where older boxes keep it. */
    collision: CollisionSetting
  }
  interface LastingState {
    /**
     * An index into `SUPPORT`. At 0 the entry is undefined, for which `JSON.stringify` gives
     * undefined, and the parameter is told as an empty text.
     */
    collisionOpenType: 0 | 1 | 2 | 3
  }
  interface Switches {
    /** In N; without a force it is a hard knock. */
    collide(force?: number): void
    /** 0: the controller tells nothing, 1: protection is on, 2: it is off, 3: it has no dynamics. A page reads it when it connects. */
    setCollisionOpenType(type: 0 | 1 | 2 | 3): void
  }
}

const MODES = [0, 1, 2]
const PROTECTION_OFF = 2

const factory: CollisionSetting = {
  collision_level: '3',
  collision_mode: 1,
  move_limit_init_val: 100,
  non_stop_ability_control: false,
  reset_protection_stop: 0,
  operate_mode: 0,
  over_force_protective: false,
}

/** In N. The higher the level, the lighter the contact that counts. */
const forceAt = (level: number) => 270 - 20 * level
/**
 * The first level is left out, as it stands for no detection. Level 1 gives 270 - 20 = 250 N,
 * level 3 gives 210 N.
 */
const forces = Object.fromEntries(
  COLLISION_LEVELS.slice(1).map((level) => [`level_${level}`, forceAt(Number(level))]),
)

/**
 * A position in the list, or -1 for an unknown level. It is used as the level's number in
 * `forceAt`, so each text must stand at the index it names.
 */
const levelOf = ({ collision_level }: CollisionSetting) => COLLISION_LEVELS.indexOf(collision_level)

const isSafetySetting = ({ options }: Box) =>
  !checkVersion(options.interfaceVersion, ...gates.generalCollision)
const stored = (box: Box) =>
  (isSafetySetting(box) ? box.installation.data.safety : box.installation.data).collision

/**
 * The one place that sets the arm's level; until it runs, the arm reacts by the former one.
 */
function enforce(box: Box) {
  box.arm.collisionLevel = levelOf(stored(box))
}

/** By `collisionOpenType`. Without dynamics it doesn't mention them: a page takes their denial for a yes. */
const SUPPORT = [
  undefined,
  { zolm_ws_config_setting: true, is_dynamic_para_support: true },
  { zolm_ws_config_setting: false, is_dynamic_para_support: true },
  { zolm_ws_config_setting: false },
]

/** As the controller tells it among its hardware parameters. */
export const collisionSupportOf = (box: Box) => JSON.stringify(SUPPORT[box.collisionOpenType]) ?? ''

export default subject({
  installation: { collision: factory },
  safety: { collision: factory },
  lasting: () => ({ collisionOpenType: 1 }),
  since: {
    collisionForces: ['/api/installation/safety/collision/get-collision-force-info'],
    oemCollisionForces: ['/api/installation/safety/collision/get-collision-force-info-oem'],
    generalCollision: ['/api/installation/safety/collision/apply'],
  },

  routes: (box) => ({
    'GET /api/installation/safety/collision/all'() {
      // Numbers and booleans go out as text, such as "100" and "false"; the level is then
      // overwritten by its position.
      const texts = Object.entries(stored(box)).map(([name, value]) => [name, `${value}`])
      return { ...Object.fromEntries(texts), collision_level: `${levelOf(stored(box))}` }
    },
    'POST /api/installation/safety/collision/setCollision'(sent) {
      // Checked after merging, so a page may send a part of the settings and the rest keeps its
      // stored values.
      const collision = { ...stored(box), ...sent }
      if (levelOf(collision) < 0 || !MODES.includes(collision.collision_mode!))
        throw new Refusal(400, 'There is no such collision level or mode', '该碰撞等级或模式不存在')
      if (isSafetySetting(box)) box.installation.setSafety({ collision })
      else box.installation.set({ collision })
      return true
    },
    'POST /api/installation/safety/collision/apply'({ confirm }) {
      // Without a confirmation the arm keeps its level, though the answer is the same.
      if (confirm) enforce(box)
      return true
    },
    'GET /api/installation/safety/collision/get-collision-force-info': () => forces,
    'GET /api/installation/safety/collision/get-collision-force-info-oem': () => ({
      ...forces,
      info: `${box.options.robotType}, 250 mm/s`,
    }),
  }),

  switches: (box) => ({
    collide(force = Infinity) {
      // Just type 2 counts as level 0 here; with types 0 and 3 the arm still reacts by its level.
      const level = box.collisionOpenType === PROTECTION_OFF ? 0 : box.arm.collisionLevel
      // Level 0 never stops the arm. At level 3 a force of 200 N passes unnoticed and 210 N stops
      // it; the default, Infinity, exceeds every threshold.
      if (level && force >= forceAt(level)) box.arm.collide()
    },
    setCollisionOpenType(type) {
      box.collisionOpenType = type
    },
  }),

  on: (box) => ({
    installationReplaced: () => enforce(box),
    safetyApplied() {
      // Newer boxes keep the setting outside the safety data, so applying that data leaves their
      // level alone.
      if (isSafetySetting(box)) enforce(box)
    },
  }),
})
