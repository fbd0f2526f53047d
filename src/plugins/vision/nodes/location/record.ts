/*
 * Records the marker for one node as a single edit of the document: takes a picture, has the
 * service look for the feature, then tells the result and stores it.
 */
import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { editDocument } from '@/program/document/edit'
import { placeOf } from '@/program/document/held'
import { changingFeatures } from '@/program/document/marker-features'
import { valuesOf } from '@/program/model/values'
import { sendInTurn } from '@/program/turns'
import { visualLocalizationApi } from '@/shared/paths'
import { t } from '@/texts'
import { takePicture } from '../../localization-picture'
import location from './kind'

/** Puts the node's feature at the marker. Its picture says that this has worked, so it is written last. */
export const recordMarker = (id: string) =>
  editDocument(
    'Data comparison changes detected.',
    async (draft, life) => {
      const stored = valuesOf(draft.at(id).node, location)
      // The service may give an empty picture; the stored one is then kept.
      const picture = (await takePicture(life)) || stored.calibrate_picture
      const feature = { featureName: stored.vp_cal_feature_coord }
      const isFound = await sendInTurn(() =>
        changingFeatures($service(visualLocalizationApi.visualRecord, 'post', feature, life)),
      ).catch(() => false)
      // The catch above also turns an abort into "not found". Without this line, a cancelled edit
      // would show an error and clear the picture.
      life.signal.throwIfAborted()

      if (isFound) toast(t('vision.Feature code detected'), 'success')
      else toast(t('vision.No feature code detected'), 'error')
      // A failed try clears the earlier picture too, so the node lacks a needed field again.
      draft.set(id, { calibrate_picture: isFound ? picture : '' })
    },
    { when: () => !!placeOf(id) },
  )
