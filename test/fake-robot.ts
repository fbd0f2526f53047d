import type { SdkCall } from '../src/shared/wire/sdk'

/** The robot of a test in Node: `vi.mock('./carriers', () => import('../../test/fake-robot'))`. */
export const robot = {
  /** What each call gives, by its last name. Nothing else gives anything. */
  answer: {} as Record<string, unknown>,
  /** The chains that have arrived: "getRobotManage().poweroff()". */
  calls: [] as string[],
}

const text = (chain: SdkCall[]) =>
  chain.map(({ name, args }) => `${name}(${JSON.stringify(args).slice(1, -1)})`).join('.')

export const sdkCarrier = () => ({
  async call(chain: SdkCall[]) {
    robot.calls.push(text(chain))
    return { success: true, params: robot.answer[chain.at(-1)!.name] }
  },
  async stream() {},
})
