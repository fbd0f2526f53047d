/*
 * Describes the Tool I/O page; its component is imported on demand.
 */
import { installationPage } from '../../frame/record'

export default installationPage({
  key: 'ToolIO',
  section: 'General',
  place: 6,
  title: 'Tool I/O',
  picture: 'plug',
  component: () => import('./ToolIO.vue'),
})
