export { getModelUrl } from './arms'
export { bothConnect, connectRobotArmRes } from './connect'
export { bothDisConnect } from './disconnect'
export { backToChoice, listBoxes } from './leaving'
