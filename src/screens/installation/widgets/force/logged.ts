import { writeLog } from '@/host/log'

/** A measurement is looked into afterwards: each of its calls leaves a line. A failure rejects as it would. */
export async function logged<Answer>(name: string, call: Promise<Answer>, ...args: unknown[]) {
  const given = `(${args.map((one) => JSON.stringify(one)).join(', ')})`
  try {
    const answer = await call
    writeLog(`rpc_${name}${args.length ? given : ''} => ${JSON.stringify(answer)}`)
    return answer
  } catch (error) {
    writeLog(`rpc_${name}${given} failed. error: ${error}`, { level: 'ERROR' })
    throw error
  }
}
