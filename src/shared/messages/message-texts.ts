/** What the controller reports, by code; each "{}" takes an argument. Newer backends bring texts of their own. */
const reported = {
  30010: 'Joint {} has reached its position limit',
  30014: 'Collision detected at joint {}',
  30027: 'Mode changed: {}',
  30031: 'An encoder has lost count of its turns',
  30083: 'Free drive: {}',
  30151: 'Safety plane reached: {}',
  30152: 'Obstacle reached: {}',
  30201: 'Link mode: {}',
} as const
export type ReportedText = (typeof reported)[keyof typeof reported]
export const messageTexts: Record<string, string> = reported
