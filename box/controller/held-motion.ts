import type { RobotProxy } from '@/shared/wire/robot'
import type { SdkCall } from '@/shared/wire/sdk'
import {
  AlertCodeEnum,
  MoveStatusEnum,
  MsgTypeEnum,
  type MoveHeart,
  type StampedAxisStartMove,
  type StampedStartMove,
  type StartMove,
} from '@/shared/wire/socket'
import type { Box } from '../box'
import { callSdk } from '../doors/rpc'

const SILENCE = 500 // ms
const VALIDITY = 500 // ms after which a start is too late, unless it says otherwise

export type MoveOrder = StartMove & Partial<StampedStartMove & StampedAxisStartMove>

/** The part of the SDK that knows the commands of an order. */
const commandsOf: Record<number, (order: MoveOrder) => SdkCall> = {
  [MsgTypeEnum.START_MOVE_MSG]: () => call('getMotionControl'),
  [MsgTypeEnum.TIME_VERIFY_START_MOVE_MSG]: () => call('getMotionControl'),
  [MsgTypeEnum.TIME_VERIFY_START_MOVE_AXIS_MSG]: ({ axisName }) =>
    call('getAxisInterface', axisName),
  [MsgTypeEnum.TIME_VERIFY_START_SYNCMOVE_AXIS_MSG]: () => call('getSyncMove'),
}

const call = (name: keyof RobotProxy, ...args: unknown[]): SdkCall => ({ name, args })

export const startsMotion = (type: number) => Object.hasOwn(commandsOf, type)

/** A motion that lasts while a page keeps asking for it: half a second of silence brakes the arm. */
export function holdMotion(box: Box) {
  let silence: NodeJS.Timeout | undefined
  let turn = 0

  const letGo = () => {
    turn++
    clearTimeout(silence)
    silence = undefined
  }
  const brake = () => {
    letGo()
    void box.arm.stop()
  }
  const hold = () => {
    clearTimeout(silence)
    silence = setTimeout(brake, SILENCE)
  }

  return {
    brake: () => silence && brake(),

    hear({ msgType }: MoveHeart) {
      const isStop = msgType === MoveStatusEnum.STOP
      if (silence) return isStop ? brake() : hold()
      // A page may have started a motion by the SDK. That of a running program is not its to stop.
      if (isStop && box.program.state !== 'Running') void box.arm.stop()
    },

    async start(type: number, order: MoveOrder) {
      const { moveType, args, needStopProgram, timeStamp = Infinity } = order
      const { MoveValidityPeriod = VALIDITY, validityPeriod = MoveValidityPeriod } = order
      if (box.clock.now() - timeStamp > validityPeriod) {
        return box.clients.alert({ code: AlertCodeEnum.StartMoveMsgOverdue })
      }
      if (needStopProgram && !moveType.startsWith('resume')) box.program.abort()
      const own = ++turn
      hold()
      const answer = await callSdk(box, [commandsOf[type](order), { name: moveType, args }])
      if (!answer) return
      const code = answer.success ? answer.params : -1
      if (!code || own !== turn) return // it was stopped or overtaken
      letGo()
      box.clients.alert({ code: AlertCodeEnum.TransmitRpcRes, args: [moveType, code] })
    },
  }
}
