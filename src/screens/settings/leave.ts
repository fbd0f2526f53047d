import { isAt, router } from '@/shell/navigation/go'

/** To the home screen, unless the operator has gone elsewhere meanwhile. */
export const leaveSettings = () => void (isAt('Setting') && router.replace('/'))
