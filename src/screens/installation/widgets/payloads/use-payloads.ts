/*
 * Loads a list of payloads with the name of the applied one, and ties the shared default list to
 * whichever set of services it is given. Edits go to the stored list through `store`, while
 * `apply` sends one payload's values to be used now. That happens after a change of default, after
 * a removal that moves the default, and from `setNow`, and each of these asks `maySetNow` first.
 */
import { tell } from '@/kit/ask'
import { toast } from '@/kit/toast'
import { beginAction } from '@/link/actions'
import { $request } from '@/link/api/request'
import { $service } from '@/link/api/service'
import { mendPayloads } from '@/link/installation/mend'
import { maySetNow } from '@/program/may-edit'
import type { installationPayloadApi } from '@/shared/paths'
import type { weldingReferencePointApi } from '@/shared/paths/welding'
import { isHandled } from '@/shared/waiting/handled'
import type { PayloadEntry } from '@/shared/wire/payloads'
import { t } from '@/texts'
import { defaultOf, useDefaultList } from '../../frame/default-list'
import type { Thing } from '../../frame/tell-program'
import { usePage } from '../../frame/use-page'

type Torches = typeof weldingReferencePointApi

/** The services of one list of payloads: the installation's, or the welding torches. */
type PayloadPaths =
  | Omit<typeof installationPayloadApi, 'payloadIdentifyFile'>
  | {
      /**
       * The torch services take the names of the installation's, so the code below needs no
       * separate case for them.
       */
      getPayloadList: Torches['getTorchParameters']
      payloadNow: Torches['getTorchParameterNow']
      payloadAdd: Torches['addTorchParameter']
      payloadRemove: Torches['removeTorchParameter']
      payloadRename: Torches['renameTorchParameter']
      payloadSetDefault: Torches['setDefaultTorchParameter']
      payloadChange: Torches['updateTorchParameter']
      payloadApply: Torches['applyTorchParameter']
    }

export type Payload = ReturnType<typeof mendPayloads>[number]

/** A page that keeps a list of payloads, for `PayloadEditor`. Call it in `setup`. */
export function usePayloads(api: PayloadPaths, thing?: Thing) {
  const readAll = async (signal?: AbortSignal) =>
    mendPayloads(await $service(api.getPayloadList, 'get', undefined, { signal }))

  const page = usePage(async (signal) => {
    const [all, now] = await Promise.all([
      readAll(signal),
      $request(api.payloadNow, 'get', undefined, { signal }), // without it the default is chosen
    ])
    return { all, appliedName: now.data?.name }
  })

  async function apply({ name, mass, cog, aom, inertiaMatrix }: Payload) {
    // A payload without `aom` is applied with [0, 0, 0], whereas `store` sends an empty list for
    // it.
    const values = { name, mass, cog, aom: aom ?? [0, 0, 0], inertiaMatrix }
    const answer = await $service(api.payloadApply, 'patch', values)
    // The answer is converted first, so 1 and '1' both pass, and a missing one becomes NaN and
    // counts as a failure.
    if (Number(answer) !== 1) toast(t('failure'), 'error')
    else void tell(t('Successfully set'), { title: t('Success'), type: 'success' })
  }

  /** The change of the list stands, whatever comes of this. */
  async function afterChange(work: () => Promise<unknown>) {
    // An error that `isHandled` recognises ends here, so the finished change doesn't fail with it.
    // Others are thrown on.
    await work().catch((error) => {
      if (!isHandled(error)) throw error
    })
  }

  const list = useDefaultList(page, {
    thing,
    items: ({ all }) => all,
    firstName: ({ appliedName }) => appliedName,
    add: () => $service(api.payloadAdd, 'post'),
    rename: ({ name }, newName) => $service(api.payloadRename, 'patch', { name, newName }),
    setDefault: ({ name }) => $service(api.payloadSetDefault, 'put', { name }),
    afterDefault: (payload) => afterChange(async () => maySetNow() && apply(payload)),
    async remove([{ name }]) {
      const before = defaultOf(list.items)
      await $service(api.payloadRemove, 'delete', { name })
      await afterChange(async () => {
        // A fresh read shows which payload is the default after the removal. It is applied only if
        // its name differs from the former default's, so removing another payload sends nothing to
        // the controller.
        const standard = defaultOf(await readAll())
        list.choose(standard)
        if (standard && standard.name !== before?.name && maySetNow()) await apply(standard)
      })
    },
  })

  /** Gives whether the box took it. The controller learns of it only by `setNow`. */
  const store = (edit: (now: Payload) => Partial<PayloadEntry>, payload = list.chosen) =>
    list.change((now) => {
      // The edit is laid over the whole payload, as the service gets all the fields: { mass: 2 }
      // still sends the other four as they were.
      const { name, mass, cog, aom, inertiaMatrix } = { ...now, ...edit(now) }
      return $service(api.payloadChange, 'patch', {
        name,
        mass,
        cog,
        aom: aom ?? [],
        inertiaMatrix,
      })
    }, payload)

  const setNow = () =>
    maySetNow() &&
    beginAction(async ({ signal, done }) => {
      // Remembered before the reload, so that a choice that moves meanwhile doesn't change which
      // payload is asked for.
      const meant = list.chosen
      await page.reload() // another tablet may have changed it
      await list.change(async (payload) => {
        signal.throwIfAborted() // the changes before this one may have taken long
        done()
        await apply(payload)
      }, meant)
    })

  return { page, list, store, setNow }
}
export type Payloads = ReturnType<typeof usePayloads>
