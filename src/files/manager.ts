import { computed, shallowRef } from 'vue'
import type { IconName } from '@/kit/icons'
import { useScope } from '@/kit/scope'
import type { FileListEntry } from '@/shared/wire/files'
import { isAutomatic } from '@/store/getters'
import { has } from '@/store/has'
import type { TextKey } from '@/texts/rows'
import { useFolders } from './folders'
import { kinds } from './kinds'
import { download, makeFolder, remove, rename } from './operations'
import type { FileTask } from './task'

export interface Tool {
  icon: IconName
  caption: TextKey
  isOff?: boolean
  isOn?: boolean
  /** Each of several quick taps counts. */
  repeats?: boolean
  use(): unknown
}

/** What is listed, what of it is chosen, and what can be done with that. */
export function useFileManager({ kind, wants, isBackgroundScript }: FileTask) {
  const { signal } = useScope()

  // Where everything is listed, one may look for one kind.
  const filters = kind.ending ? [kind] : [kind, ...Object.values(kinds).filter((one) => one.ending)]
  const filter = shallowRef(kind.type)
  const folders = useFolders(() => filter.value)
  void folders.start(isBackgroundScript ? { scriptType: 1 } : {})

  const { list, canGo, isListed } = folders
  const files = computed(() => {
    const { fileList } = list.value
    return wants === 'folder' ? fileList.filter(({ isDirectory }) => isDirectory) : fileList
  })

  const isBatch = shallowRef(false)
  const marked = shallowRef<readonly FileListEntry[]>([])
  // With another list the marks are gone, or their names would be looked for in the wrong folder.
  const chosen = computed({
    get: () => marked.value.filter((file) => files.value.includes(file)),
    set: (entries) => (marked.value = entries),
  })
  const entry = computed(() => (isBatch.value ? undefined : chosen.value[0]))

  const packed = shallowRef<number>() // %
  async function bring() {
    const hear = (percent: number) => (packed.value = percent)
    await download(chosen.value, list.value.location, hear, signal).catch(() => {})
    packed.value = undefined
  }

  let changing: Promise<unknown> | undefined
  /** Lets one change work at a time, however often a tool is tapped. What fails has told so. */
  function change(operate: () => Promise<boolean>, refresh = folders.refresh) {
    changing ??= operate()
      .then((isDone) => isDone && refresh())
      .catch(() => {})
      .finally(() => (changing = undefined))
  }

  function turnBatch() {
    isBatch.value = !isBatch.value
    marked.value = []
  }

  /** After a deletion one starts anew, in the folder that the box chooses. */
  function startAnew() {
    isBatch.value = false
    return folders.show()
  }

  const tools = computed((): Tool[] => {
    const { location } = list.value
    const isFixed = wants === 'folder' || (kind.isGuarded && isAutomatic.value)
    const isPacking = packed.value !== undefined
    const batch: Tool = { icon: 'check', caption: 'Batch', isOn: isBatch.value, use: turnBatch }
    const all: Tool[] = [
      {
        icon: 'folder-new',
        caption: 'New folder',
        isOff: isBatch.value,
        use: () => change(() => makeFolder(location)),
      },
      {
        icon: 'edit',
        caption: 'Rename',
        isOff: isFixed || isBatch.value,
        use: () => change(() => rename(entry.value, location)),
      },
      {
        icon: 'trash',
        caption: 'Delete',
        isOff: wants === 'folder' || isPacking,
        use: () => change(() => remove(chosen.value, location, isBatch.value), startAnew),
      },
      {
        icon: 'import',
        caption: 'Download',
        isOff: isFixed || isPacking || (isBatch.value && !has.compressedDownload),
        use: bring,
      },
      ...(wants === 'folder' ? [] : [batch]),
      {
        icon: 'left',
        caption: 'Back',
        isOff: !canGo.value.back,
        repeats: true,
        use: folders.back,
      },
      {
        icon: 'right',
        caption: 'menu.Next',
        isOff: !canGo.value.next,
        repeats: true,
        use: folders.next,
      },
      { icon: 'up', caption: 'Parent', isOff: !canGo.value.up, repeats: true, use: folders.up },
    ]
    return isListed.value ? all : all.map((tool) => ({ ...tool, isOff: true }))
  })

  return { filters, filter, folders, files, isBatch, chosen, entry, packed, tools }
}
