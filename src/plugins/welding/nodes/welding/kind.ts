import { bools, text, texts } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { isJobComplete, transformProToData } from '../../seams/config'

// The whole job of a welding cell. It has no tile: a new program of that edition comes with it.
export default kind({
  type: { tree: 'WeldingNode', document: 'Welding' },
  icon: 'plugin',
  skin: { document: 'Plugin' },
  only: 'document',
  fields: {
    projects: text(''),
    project_names: texts([]),
    project_selected: bools([]),
    /** "Common" while the welder is switched on, else "Sim". */
    run_mode: text(''),
  },
  title: (_, { t }) => t('weldingNameSpace.Welding'),
  missing: (values) => (isJobComplete(transformProToData(values)) ? [] : ['projects']),
})
