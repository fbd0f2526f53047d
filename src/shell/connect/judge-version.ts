/** Whether we can work with a backend of this version. Without one, the controller's own software decides. */
export function judgeVersion(version: string) {
  if (!version) return undefined
  const [major, minor, patch] = version.split('.').map(Number)
  return !version.startsWith('0.0.') && !(major === 1 && minor === 0 && patch > 0)
}
