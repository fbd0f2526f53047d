/** How the arm detects a collision, and what it does then. */
export interface CollisionSetting {
  /** "Close", or "1" to "10". */
  collision_level: string
  /** 0 it floats, 1 it stands still, 2 it brakes. */
  collision_mode?: number
  move_limit_init_val: number
  non_stop_ability_control: boolean
  reset_protection_stop: number
  operate_mode: number
  over_force_protective: boolean
}

/** In N: the force from which a level takes a contact for a collision. */
export type CollisionForceInfo = Partial<Record<`level_${string}`, number>> & { info?: string }

export const COLLISION_OFF = 'Close'
export const COLLISION_LEVELS = [COLLISION_OFF, ...'1 2 3 4 5 6 7 8 9 10'.split(' ')]

declare global {
  interface BoxApi {
    /** Gives each value as text, and "Close" as "0". */
    'GET /api/installation/safety/collision/all': () => {
      collision_level?: string
      [name: string]: unknown
    }
    'POST /api/installation/safety/collision/setCollision': (setting: CollisionSetting) => void
    'POST /api/installation/safety/collision/apply': (order: { confirm: boolean }) => void
    'GET /api/installation/safety/collision/get-collision-force-info': () => CollisionForceInfo
    'GET /api/installation/safety/collision/get-collision-force-info-oem': () => CollisionForceInfo | null
  }
}
