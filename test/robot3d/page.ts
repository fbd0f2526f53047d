import { createApp, h, reactive } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import RobotView from '../../src/robot3d/RobotView.vue'
import { emit } from '../../src/store/bus'
import '../link/page'

type Props = InstanceType<typeof RobotView>['$props']
type Inputs = { -readonly [Name in keyof Props]: Props[Name] }

// The view as a screen holds it: a test sets its inputs and reads the last of each event.
const all = {
  inputs: reactive<Inputs>({}),
  events: {} as Record<string, unknown[]>,
  emit,
}
declare global {
  var view: typeof all
}
globalThis.view = all

const listeners = Object.fromEntries(
  ['ModelComplete', 'TcpPosition', 'TargetTcpPosition', 'SetInsData'].map((name) => [
    `on${name}`,
    (...payload: unknown[]) => (all.events[name] = payload),
  ]),
)
const screen = () =>
  h('div', { style: 'width: 640px; height: 480px' }, h(RobotView, { ...all.inputs, ...listeners }))
createApp({ render: screen })
  .use(createRouter({ history: createMemoryHistory(), routes: [] }))
  .mount('#view')
