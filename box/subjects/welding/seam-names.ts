/*
 * Serves one route, which derives a name from 'Seam' and the names sent, and stores nothing.
 */
import { nextFreeName } from '@/shared/formats/names'
import { subject } from '../../subject'

export default subject({
  routes: () => ({
    'POST /api/welding/welding-name': ({ names }) => nextFreeName(names, 'Seam'),
  }),
})
