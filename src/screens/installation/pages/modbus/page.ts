/*
 * Describes the Modbus page and loads its component on demand.
 */
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'MODBUS',
  section: 'Fieldbus',
  place: 1,
  title: 'Modbus',
  picture: 'network',
  component: () => import('./Modbus.vue'),
})
