/*
 * Loads the cameras together with the catalogue of brands, and sends the changes to them. Adding,
 * updating and removing all end in `order`, which checks the reply of the box and then has the
 * shared list of cameras loaded again.
 */
import { computed } from 'vue'
import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { cameras } from '@/link/installation/lists'
import { cameraApi as api } from '@/shared/paths'
import { Handled } from '@/shared/waiting/handled'
import type { CameraBrandEntry, CameraConfig } from '@/shared/wire/cameras'
import { t } from '@/texts'
import { demandYes } from '../../frame/demand-yes'
import { useNamedList } from '../../frame/named-list'
import { usePage } from '../../frame/use-page'
import { asSent } from './catalogue'

/** The cameras of the installation, and the changes to them. Call it in `setup`. */
export function useCameras() {
  // Kept between loads of the page, so the catalogue isn't asked for again once a load has
  // succeeded.
  let known: CameraBrandEntry[] | undefined
  const page = usePage(async (signal) => {
    const [brands, records] = await Promise.all([
      known ?? $service(api.getConfigList, 'get', undefined, { signal }),
      $service(api.getUserList, 'get', undefined, { signal }),
    ])
    known = brands ?? []
    return { catalogue: known, records: records ?? [] }
  })
  const catalogue = computed(() => page.data?.catalogue ?? [])
  const list = useNamedList(page, {
    items: ({ records }) => records,
    idOf: ({ id }: CameraConfig) => id,
  })

  async function order(request: Promise<unknown>) {
    demandYes(await request)
    // Not awaited: the change is done without the shared list. A request that rejects never gets
    // here.
    void cameras.reload()
  }

  const add = () => list.add(() => order($service(api.getNewCamera, 'post')))

  // The values are laid over the camera twice: before `asSent`, so that the driver is looked up
  // with the new brand, and after it, so that they win over what was derived.
  const update = (camera: CameraConfig, values: Partial<CameraConfig>) =>
    list.change((now) => {
      // A driver that was just chosen goes by its id, not by what its field shows.
      const sent = { ...asSent(catalogue.value, { ...now, ...values }), ...values }
      return order($service(api.setUpdateCamera, 'post', sent))
    }, camera)

  const remove = ({ id, name }: CameraConfig) =>
    page.change(async ({ records }) => {
      if (records.length < 2) {
        toast(t('Cannot delete “%1”. At least one camera is required.', name), 'warning')
        throw new Handled('It is the only camera')
      }
      const place = records.findIndex((record) => record.id === id)
      await order($service(api.setDeleteCamera, 'post', { id }))
      // `records` is still the list from before the removal. Of [a, b, c], removing c chooses b;
      // removing a gives place 0, where `records[-1]` is undefined, and so b is chosen as well.
      list.choose(records[place - 1] ?? records[1])
    })

  return { page, list, catalogue, add, update, remove }
}
