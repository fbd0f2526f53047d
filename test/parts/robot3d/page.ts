/*
 * Shows the 3D robot view in a box of fixed size and hands a test its inputs and latest events
 * through a global view object. Changes to inputs or isThere draw the view anew, while isComplete
 * and frame merely record what the view reported. Importing the link page brings its global links
 * object and runs its setup first.
 */
import { createApp, h, reactive, shallowRef } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import * as scene from '@/link/installation/scene'
import RobotView from '@/robot3d/RobotView.vue'
import type { Pose } from '@/shared/wire/robot'
import { emit } from '@/store/bus'
import '../link/page'

type Props = InstanceType<typeof RobotView>['$props']
/**
 * Takes readonly off the component's props, so that a test can assign to them.
 */
type Inputs = { -readonly [Name in keyof Props]: Props[Name] }

// The view as a screen holds it, with inputs that a test can change.
const all = {
  inputs: reactive<Inputs>({}),
  isComplete: false,
  frame: undefined as Pose | undefined,
  isThere: shallowRef(true),
  emit,
  // The three lists are fetched before any input changes, so the shapes and their switches reach
  // the view together.
  async showShapes() {
    Object.assign(all.inputs, {
      planesList: (await scene.getPlaneList()).map(scene.planeDrawing),
      boxesList: (await scene.getObstacleList()).map(scene.obstacleDrawing),
      toolPositionList: (await scene.getToolPositionData()).map(scene.sphereDrawing),
      showPlane: true,
      showPlaneBtn: true,
      showBox: true,
      showBoxBtn: true,
      showToolPosition: true,
      showToolPositionBtn: true,
    } satisfies Inputs)
  },
}
declare global {
  var view: typeof all
}
globalThis.view = all

const onModelComplete = (isComplete: boolean) => void (all.isComplete = isComplete)
const onViewFrame = (frame?: Pose) => void (all.frame = frame)
/**
 * Setting isThere to false unmounts the view, and true mounts a new one with the same inputs.
 */
const screen = () =>
  h(
    'div',
    { style: 'width: 640px; height: 480px' },
    all.isThere.value ? h(RobotView, { ...all.inputs, onModelComplete, onViewFrame }) : undefined,
  )
// The history is kept in memory, so the router leaves the page's address alone.
createApp({ render: screen })
  .use(createRouter({ history: createMemoryHistory(), routes: [] }))
  .mount(document.body.appendChild(document.createElement('div')))
