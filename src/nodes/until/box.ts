import { inBox } from '@box/kinds'
import until from './kind'
import { offeredAt, setAction } from './rules'

export default inBox(until, {
  functions: ({ tree }) => ({
    'UntilNode.getActionType': (id) => offeredAt(tree.at(id)),
    'UntilNode.addAction'(id, operation) {
      tree.edit((draft) => setAction(draft, tree.at(id).id, operation === 'CREATE'))
      return true
    },
  }),
})
