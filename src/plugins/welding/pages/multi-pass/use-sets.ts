/*
 * Manages the multi-pass sets on top of a default list, which handles choosing, adding, renaming
 * and removing. A read fetches the names first, then the config and passes of each set. Edits to a
 * set's config or passes go through changePasses, which sends the request and then emits
 * welding_editMpParam with the set's name, so that listeners learn of the change.
 */
import { computed } from 'vue'
import { useScope } from '@/kit/scope'
import { $service } from '@/link/api/service'
import { defaultOf, useDefaultList } from '@/screens/installation/frame/default-list'
import { weldingMultiPassApi as api } from '@/shared/paths/welding'
import { unlessRefused } from '@/shared/waiting/handled'
import type {
  MultiPassBasicConfig,
  MultiPassSet,
  WeldPassRecord,
} from '@/shared/wire/welding-crafts'
import { emit } from '@/store/bus'
import { readCrafts, readSets } from '../../crafts/catalogue'
import { useCataloguePage } from '../../crafts/catalogue-page'
import { nameFault } from '../../crafts/name-fault'

/**
 * The id may be missing, as for a pass that isn't stored yet.
 */
export type PassDraft = Omit<WeldPassRecord, 'id'> & Partial<Pick<WeldPassRecord, 'id'>>

async function readSet({ name, hasDefault }: MultiPassSet, signal: AbortSignal) {
  const [{ radius, weld_type }, passes] = await Promise.all([
    $service(api.multiPassGetConfig, 'get', { name }, { signal }),
    $service(api.multiPassGetList, 'get', { name }, { signal }),
  ])
  return { name, isDefault: hasDefault, radius, weld_type, passes: passes ?? [] }
}
type WholeSet = Awaited<ReturnType<typeof readSet>>

/** Every set is read whole, so choosing one asks nothing, and no reply can end up in another. */
async function read(signal: AbortSignal) {
  // The details can only be asked for once the names are known, so this takes two rounds of
  // requests.
  const [listed, crafts] = await Promise.all([readSets({ signal }), readCrafts({ signal })])
  const sets = await Promise.all(listed.map((set) => readSet(set, signal)))
  return { sets, craftNames: crafts.map(({ name }) => name) }
}

export function useSets() {
  const page = useCataloguePage(read)

  // Reads list, which is declared below, so it must not be called before that is assigned.
  function check(typed: string): string {
    // The chosen set's own name is left out, so keeping it doesn't count as a duplicate.
    const others = list.items.filter((set) => !list.isChosen(set)).map(({ name }) => name)
    return nameFault(typed, others)
  }

  const list = useDefaultList<WholeSet, Awaited<ReturnType<typeof read>>>(page, {
    items: ({ sets }) => sets,
    check,
    add: () => $service(api.multiPassAdd, 'post', {}),
    rename: ({ name }, new_name) =>
      $service(api.multiPassRename, 'post', { old_name: name, new_name }),
    async remove([{ name }]) {
      await $service(api.multiPassRemove, 'post', { name })
      // Follows a removal that went through. With A, B and C, removing C chooses B; if no other
      // set exists, choose gets undefined.
      list.choose(list.items.findLast((set) => set.name !== name))
    },
    setDefault: ({ name }) => $service(api.multiPassSetDefault, 'post', { name }),
  })
  // The outer function only hands over the inner one, which runs as cleanup when the scope ends.
  useScope().own(() => () => list.choose(defaultOf(list.items))) // for the next visit

  const storePass = (name: string, pass: PassDraft) =>
    $service(api.multiPassLayersEdit, 'post', { ...pass, name })

  /** A seam that uses the set takes another way from now on, perhaps also if the answer was lost. */
  const changePasses = (change: (set: WholeSet) => Promise<unknown>) =>
    list.change(async (set) => {
      const request = change(set)
      // A refusal throws here, so nothing is emitted. After a lost answer the event still goes
      // out, and returning the request passes its failure on to list.change.
      await unlessRefused(request)
      emit('welding_editMpParam', set.name)
      return request
    })

  return {
    list,
    craftNames: computed(() => page.data?.craftNames ?? []),

    // Both values go out each time; one that isn't in part keeps what was read.
    configure: (part: Partial<Omit<MultiPassBasicConfig, 'name'>>) =>
      changePasses(({ name, radius, weld_type }) =>
        $service(api.multiPassSetConfig, 'post', { name, radius, weld_type, ...part }),
      ),

    savePass: (pass: PassDraft) => changePasses(({ name }) => storePass(name, pass)),

    // Prefers the pass as last read over the one handed in, which may be older, and changes
    // nothing but enable.
    enablePass: (pass: WeldPassRecord, enable: boolean) =>
      changePasses(({ name, passes }) =>
        storePass(name, { ...(passes.find(({ id }) => id === pass.id) ?? pass), enable }),
      ),

    removePass: ({ id }: WeldPassRecord) =>
      changePasses(({ name }) => $service(api.multiPassLayersDelete, 'post', { name, id })),
  }
}
