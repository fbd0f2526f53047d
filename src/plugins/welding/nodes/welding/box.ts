/*
 * Writes one runWelding call, passing whether the mode is "Common" and one JSON text for each
 * checked seam.
 */
import { inBox } from '@box/kinds'
import { transformProToData } from '../../seams/config'
import welding from './kind'

export default inBox(welding, {
  script(v, lua) {
    const seams = transformProToData(v).filter(({ isChecked }) => isChecked)
    const texts = seams.map((seam) => JSON.stringify(seam))
    lua.call('runWelding', v.run_mode === 'Common', texts)
  },
})
