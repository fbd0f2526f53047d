/*
 * Chooses an arm's light by its type and its description's settings, and applies it to a sky light
 * and two lamps. The intensities from lightingFor() are relative: set() multiplies them by a fixed
 * share for each light, and may be called again for another arm.
 */
import { DirectionalLight, Group, HemisphereLight } from 'three'
import { modelFamily4, modelFamily5, modelFamily7 } from '@/shared/robot/robot-models'

interface Lamp {
  color: string
  intensity: number
}
type Lighting = Record<'ambient' | 'directional', Lamp>

const FAMILIES: [types: readonly string[], ambient: number, directional: number][] = [
  [modelFamily7, 0.7, 0.3],
  [modelFamily4, 1, 0.5],
  [modelFamily5, 0.9, 0.3],
]

/** The light that suits the finish of an arm. Its description may ask for another. */
export function lightingFor(type: string, settings: Readonly<Record<string, string>>): Lighting {
  const [, ambient, directional] = FAMILIES.find(([types]) => types.includes(type)) ?? [
    [],
    0.9,
    0.4,
  ]
  // The ambient colour is the switch for all settings: without it, even a given directional
  // intensity is ignored.
  const lamp = (name: string, intensity: number) =>
    settings.ambient_light_color
      ? {
          color: settings[`${name}_light_color`] ?? 'white',
          intensity: Number(settings[`${name}_light_intensity`] ?? intensity),
        }
      : { color: 'white', intensity }
  return { ambient: lamp('ambient', ambient), directional: lamp('directional', directional) }
}

export class Lights {
  readonly sky = new HemisphereLight()
  /** The lamps go with the eye, so that the arm has light and shade from every side. */
  readonly lamps = new Group()
  private key = new DirectionalLight()
  private rim = new DirectionalLight()

  constructor() {
    this.sky.position.set(0, 0, 1)
    this.key.position.set(-1.2, 1.6, 1.2)
    this.rim.position.set(2, 0.3, -0.6)
    // A directional light shines towards its target, so the targets must be in the group to turn
    // with it.
    this.lamps.add(this.key, this.key.target, this.rim, this.rim.target)
    // The renderer skips lights that share no layer with the camera; a view of the arm's layer
    // alone would be dark.
    for (const light of [this.sky, this.key, this.rim]) light.layers.enableAll()
  }

  set({ ambient, directional }: Lighting) {
    this.sky.color.set(ambient.color)
    this.sky.groundColor.set(ambient.color).multiplyScalar(0.5)
    this.sky.intensity = 3.2 * ambient.intensity
    // A directional intensity of 0.4 gives the key 2.4 and the rim 0.6.
    for (const [light, share] of [
      [this.key, 6],
      [this.rim, 1.5],
    ] as const) {
      light.color.set(directional.color)
      light.intensity = share * directional.intensity
    }
  }
}
