/*
 * Writes welding log lines under one prefix and caller.
 */
import { writeLog } from '@/host/log'

export const logWelding = (text: string) =>
  writeLog(`[Skill:Welding] ${text}`, { caller: 'welding' })
