/*
 * Answers the calls by which a client takes the controller, learns what the arm offers and replies
 * to a rival's request. Taking it sets `box.holdsController`, so a later connect is told that it
 * was held already; much of the rest returns fixed tables.
 */
import { defaultCustomization, defaultUniqueFunction } from '@/shared/robot/machine'
import { messageTexts } from '@/shared/messages/message-texts'
import { ConnectResult } from '@/shared/wire/access'
import { WsCloseCodeEnum } from '@/shared/wire/socket'
import { armConfiguration } from '../controller/arm-configuration'
import type { Box } from '../box'
import type { Routes } from '../doors/http'

const both = { input: true, output: true }

export default (box: Box): Routes => ({
  'POST /api/robot/connect'() {
    // A closed `sdk` link is refused before the flag is touched, so a failed connect leaves
    // `holdsController` as it was.
    if (!box.isOpen('sdk')) return ConnectResult.REFUSED
    const result = box.holdsController ? ConnectResult.HELD : ConnectResult.NEW
    box.holdsController = true
    return result
  },
  'POST /api/robot/select': () => armConfiguration,
  'GET /api/robot/refresh': () => true,
  'POST /api/robot/reply-occupied-request'({ reply }) {
    // The answer must arrive before the socket closes.
    if (reply) setTimeout(() => box.clients.release(WsCloseCodeEnum.AGREE_OCCUPIED), 100)
    // A refusal gets true as well; it merely schedules no release.
    return true
  },

  'GET /api/robot/current-robot-config': () => armConfiguration,
  'GET /api/robot/unique-func': () => ({
    ...defaultUniqueFunction,
    hasSafetyIo: both,
    hasStandardDigitalIo: both,
    hasStandardAnalogIo: both,
    hasLinkDigitalIo: both,
    hasSlaveFirmware: true,
    isPayloadCalibratedByCurrentEnabled: true,
    isSupportedTimeOptimal: true,
    hardwareVersion: '2.0',
    embeddedFtsensor: box.arm.forceSensor,
  }),
  'GET /api/settings/system/customization': () => defaultCustomization,
  'GET /api/robot/error-infos': () => messageTexts,
})
