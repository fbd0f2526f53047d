import { JsBridge } from '@/host/bridge'
import { JsBridgeMethods } from '@/host/methods'
import { toast } from '@/kit/toast'
import { t } from '@/texts'

/** 1: of a control box, 2: of an arm. */
type Kind = 1 | 2

/** A code holds its serial number between the first "&" and the next. */
const serialNumberIn = (code: string) => code.split('&')[1]?.trim() ?? ''

/** Lets the host's camera read a serial number. It never ends if the operator gives up. */
export const scanSerialNumber = (typeSource: Kind) =>
  new Promise<string>((resolve) => {
    const stop = JsBridge.registerMethod<{ typeSource: Kind; resultQRCode?: string }>(
      'finishScanCode',
      ({ resultQRCode }) => {
        stop()
        if (!resultQRCode) return
        const number = serialNumberIn(resultQRCode)
        if (number) resolve(number)
        else toast(t('Invalid serial number'), 'error')
      },
    )
    void JsBridgeMethods.evokeScanCode({ typeSource })
  })
