import messageForms from 'virtual:forms/messages'
import { anything, number, numbers, text, type Shape } from '@/shared/wire/shape'
import { MsgTypeEnum, type BackendWsMessage, type FromBackend } from '@/shared/wire/socket'
import { isFit } from '../fit'
import { inForm } from '../form'

/** What must be told in any case. */
const shapes: { [Type in keyof FromBackend]?: Shape<FromBackend[Type]> } = {
  [MsgTypeEnum.SEND_ID]: text,
  [MsgTypeEnum.SEND_SERVER_ID]: text,
  [MsgTypeEnum.ALERT_MSG]: { code: number },
  [MsgTypeEnum.OCCUPIED_MESSAGE]: { uuid: text },
  [MsgTypeEnum.TRAJECTORY_POINT]: { points: [numbers(3)], trajectoryPoints: [numbers(3)] },
}

/** Brings a message of the backend into the page's form. Nothing for one that can't be used. */
export function readMessage({ type, data }: BackendWsMessage) {
  const told = inForm(messageForms, String(type), data)
  const shape = (shapes[type as keyof FromBackend] ?? anything) as Shape<unknown>
  return isFit(`socket message ${type}`, told, shape) ? { type, data: told } : undefined
}
