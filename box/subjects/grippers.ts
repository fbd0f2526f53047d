/*
 * Answers the query for all grippers with an empty list.
 */
import { subject } from '../subject'

export default subject({
  routes: () => ({
    'GET /api/installation/general/gripper/query-all': () => [],
  }),
})
