// Robot types as the controller reports them; screens choose by them what a model has and how it looks.

/** Arms whose control boxes open a Wi-Fi of their own, like those of `modelFamily4`. */
export const modelFamily1: readonly string[] = ['VRW5', 'VRW10']

/** The series "c", "i", "s" and "is". */
export const modelFamily2: readonly string[] = ['VRC5', 'VRC12']
export const modelFamily3: readonly string[] = ['VR3', 'VR5', 'VR7', 'VR10', 'VR16']
export const modelFamily4: readonly string[] = ['VRS5', 'VRS10']
export const modelFamily6: readonly string[] = ['VRIS3', 'VRIS5', 'VRIS7', 'VRIS10']

/** Arms whose finish needs a light of its own in the 3D view. */
export const modelFamily5: readonly string[] = modelFamily6
export const modelFamily7: readonly string[] = [
  ...modelFamily1,
  ...modelFamily2,
  'VR3',
  'VR5',
  'VR7',
  'VR10',
]
