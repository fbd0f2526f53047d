export { getModelUrl } from './arms'
export { bothConnect, bothDisConnect, connectRobotArmRes } from './connect'
export { backToChoice } from './farewell'
export { checkConnect } from './supervisor'
